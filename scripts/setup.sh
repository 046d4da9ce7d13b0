#!/usr/bin/env bash
# Installs what is missing: the packages and, with --browser, Chromium and a Chinese font.
set -euo pipefail
cd "$(dirname "$0")/.."

if [ ! -f node_modules/.package-lock.json ] || [ package-lock.json -nt node_modules/.package-lock.json ]; then
  npm ci
fi

[ "${1:-}" = --browser ] || exit 0

missing=()
node scripts/chromium.mjs >/dev/null || missing+=(chromium)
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
