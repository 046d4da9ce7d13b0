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
    // The app closes it sooner; this is the limit should the app fail to start.
    SplashScreen: { launchShowDuration: 3000, androidScaleType: 'CENTER_CROP' },
    SystemBars: { style: 'LIGHT' },
  },
}
