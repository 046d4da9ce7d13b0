import { loadEnv } from 'vite'

const env = loadEnv('production', '.')

export default {
  appId: env.VITE_APP_ID || 'com.example.xiuhe.assistant',
  appName: '岫禾澜舟助手',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  // The bridge would print every call with its data, the token among them.
  loggingBehavior: 'none',
  plugins: {
    // Requests leave through the phone's own network layer, where CORS does not apply.
    CapacitorHttp: { enabled: true },
    CapacitorWechat: { appId: env.VITE_SOCIAL_APP_ID, universalLink: env.VITE_SOCIAL_LINK },
    // A package of web files must carry a signature that fits this key; with none set, no signature does. A version that
    // is not ready in time is taken back, and not installed here again.
    LiveUpdate: {
      publicKey: env.VITE_UPDATE_PUBLIC_KEY ?? '',
      readyTimeout: 15_000,
      autoBlockRolledBackBundles: true,
      httpTimeout: 30_000,
    },
    // The app closes it sooner; this is the limit should the app fail to start.
    SplashScreen: { launchShowDuration: 3000, androidScaleType: 'CENTER_CROP' },
    SystemBars: { style: 'LIGHT' },
  },
}
