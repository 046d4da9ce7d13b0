import { loadEnv } from 'vite'

export default {
  appId: loadEnv('production', '.').VITE_APP_ID || 'com.example.xiuhe.assistant',
  appName: '岫禾澜舟助手',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  // The bridge would print every call with its data, the token among them.
  loggingBehavior: 'none',
  plugins: {
    // Requests leave through the phone's own network layer, where CORS does not apply.
    CapacitorHttp: { enabled: true },
    // The app closes it sooner; this is the limit should the app fail to start.
    SplashScreen: { launchShowDuration: 3000 },
    SystemBars: { style: 'LIGHT' },
  },
}
