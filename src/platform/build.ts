// What the phone layer must know of the installation. All other settings are in `utils/settings.ts`.

/** Stand-ins make up codes, files and packages, which only the sample back end may be sent. */
export const usesSample = !import.meta.env.VITE_API_URL

/** `capacitor.config.ts` hands both to the social platform's native part. */
export const hasSocialKeys = !!(import.meta.env.VITE_SOCIAL_APP_ID && import.meta.env.VITE_SOCIAL_LINK)
