import { Injectable } from '@angular/core';
import { AppConstants } from '../../core/records/app-constants';
import { WidthGuard } from './width-guard';

/** For pages that only the phone layout has. */
@Injectable({ providedIn: 'root' })
export class MobileOnlyGuard extends WidthGuard {
  protected isNarrowEnough(width: number): boolean {
    return width < AppConstants.SCREENSIZE_MOBILE;
  }
}
