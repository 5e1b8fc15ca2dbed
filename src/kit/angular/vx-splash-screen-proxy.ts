import { Directive, input } from '@angular/core';
import '../feedback/splash-screen/vx-splash-screen';
import type { VxSplashScreen } from '../feedback/splash-screen/vx-splash-screen';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-splash-screen' })
export class VxSplashScreenProxy extends KitProxy<VxSplashScreen> {
  readonly label = input<string>();
  readonly version = input<string>();
  readonly subHeadline = input<string>();
  readonly info = input<string>();
  readonly image = input<string>();
  readonly logo = input<string>();
  readonly labelAlignment = input<VxSplashScreen['labelAlignment']>();
  readonly progress = input<number>();
  readonly modal = input(false, { transform: flag });
}
