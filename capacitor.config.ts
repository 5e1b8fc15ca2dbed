import type { CapacitorConfig } from '@capacitor/cli';

/** The packaged phone app around the built application. */
const config: CapacitorConfig = {
  appId: 'com.orvanta.app',
  appName: 'Orvanta',
  webDir: 'dist/phone',
  // Android sends positions through the newer bridge for five minutes only once the screen is off.
  android: { useLegacyBridge: true },
  plugins: {
    // The phone sends the calls: a browser would refuse those to other hosts than the page's own.
    CapacitorHttp: { enabled: true },
    // Pages are light, also when the phone is set to dark: clock and battery are dark on them.
    SystemBars: { style: 'LIGHT' },
  },
};

export default config;
