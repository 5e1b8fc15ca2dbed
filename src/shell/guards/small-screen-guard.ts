import { Injectable } from '@angular/core';
import { AppConstants } from '../../core/records/app-constants';
import { WidthGuard } from './width-guard';

/** For pages that the desktop layout shows as dialogs. */
@Injectable({ providedIn: 'root' })
export class SmallScreenGuard extends WidthGuard {
  protected isNarrowEnough(width: number): boolean {
    return width <= AppConstants.SCREENSIZE_DESKTOP;
  }
}
