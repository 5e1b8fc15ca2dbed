import { ActiveChangedDirective } from './active-changed-directive';
import { FeatureFlagDirective } from './feature-flag-directive';
import { FieldValidationDirective } from './field-validation-directive';
import { KeyUpChangesDirective } from './key-up-changes-directive';
import { NearEndDirective } from './near-end-directive';
import { SetAppointmentsCountDirective } from './set-appointments-count-directive';
import { ShowHideAttributeDirective } from './show-hide-attribute-directive';
import { UnsavedChangesDirective } from './unsaved-changes-directive';
import { UnsetActiveDirective } from './unset-active-directive';
import { VxuiDrawerHeightFixDirective } from './vxui-drawer-height-fix-directive';
import { VxuiTabWidthFixDirective } from './vxui-tab-width-fix-directive';

/** What templates can attach to elements. */
export const elementBehaviours = [
  ActiveChangedDirective,
  FeatureFlagDirective,
  FieldValidationDirective,
  KeyUpChangesDirective,
  NearEndDirective,
  SetAppointmentsCountDirective,
  ShowHideAttributeDirective,
  UnsavedChangesDirective,
  UnsetActiveDirective,
  VxuiDrawerHeightFixDirective,
  VxuiTabWidthFixDirective,
] as const;
