import { bootstrapApplication } from '@angular/platform-browser';
import { temporalReady } from './core/time/temporal';
import { AppRootComponent } from './shell/app-root';
import { RootModule } from './shell/app-config';

temporalReady
  .then(() => bootstrapApplication(AppRootComponent, RootModule))
  .catch((error: unknown) => console.error(error));
