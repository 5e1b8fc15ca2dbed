import { FeatureFlagDirective } from './feature-flag-directive';
import { NearEndDirective } from './near-end-directive';
import { SetAppointmentsCountDirective } from './set-appointments-count-directive';
import { UnsetActiveDirective } from './unset-active-directive';
import { VxuiDrawerHeightFixDirective } from './vxui-drawer-height-fix-directive';
import { VxuiTabWidthFixDirective } from './vxui-tab-width-fix-directive';

/** What templates can attach to elements. */
export const elementBehaviours = [
  FeatureFlagDirective,
  NearEndDirective,
  SetAppointmentsCountDirective,
  UnsetActiveDirective,
  VxuiDrawerHeightFixDirective,
  VxuiTabWidthFixDirective,
] as const;
