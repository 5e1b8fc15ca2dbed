import { VxBadgeProxy } from './vx-badge-proxy';
import { VxButtonProxy } from './vx-button-proxy';
import { VxIconProxy } from './vx-icon-proxy';

export { VxBadgeProxy, VxButtonProxy, VxIconProxy };

/** The bindings of all kit elements, for the `imports` of a component. */
export const UiKitModule = [VxBadgeProxy, VxButtonProxy, VxIconProxy] as const;
