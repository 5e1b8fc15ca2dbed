import './older-browsers';
import { mergeApplicationConfig } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { isNativeMobileApp } from './core/state/frame/device';
import { temporalReady } from './core/time/temporal';
import { AppRootComponent } from './shell/app-root';
import { appConfig } from './shell/app-config';

async function start(): Promise<void> {
  // Browsers never load the phone app's own side.
  const phone = isNativeMobileApp()
    ? [(await import('./core/session/platform/capacitor-container')).phoneContainer]
    : [];
  await temporalReady;
  await bootstrapApplication(AppRootComponent, mergeApplicationConfig(appConfig, { providers: phone }));
}

start().catch((error: unknown) => console.error(error));
