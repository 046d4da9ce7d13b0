#!/usr/bin/env bash
# Installs what is missing: the packages and, with --browser, a Chinese font and a Chromium for the tests,
# or with --whole-browser the one that users have.
set -euo pipefail
cd "$(dirname "$0")/.."

if [ ! -f node_modules/.package-lock.json ] || [ package-lock.json -nt node_modules/.package-lock.json ]; then
  npm ci
fi

case "${1:-}" in
  --browser) browser=chromium-headless-shell ;;
  --whole-browser) browser=chromium ;;
  *) exit 0 ;;
esac

missing=()
node scripts/chromium.mjs "$1" >/dev/null || missing+=("$browser")
if [ "$(uname)" = Linux ] && [ -z "$(fc-list :lang=zh 2>/dev/null)" ]; then
  missing+=(fontconfig fonts-noto-cjk)
fi
[ ${#missing[@]} -gt 0 ] || exit 0

if [ "$(id -u)" = 0 ] && command -v apt-get >/dev/null; then
  apt-get update -qq
  DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}"
else
  echo "The browser tests need: ${missing[*]} (on Debian: sudo apt-get install ${missing[*]})." >&2
  echo "A Chromium or Chrome that is not on the PATH can be named in CHROMIUM_PATH." >&2
  exit 1
fi
