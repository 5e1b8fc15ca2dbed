import type { VxTooltip } from './vx-tooltip';

/**
 * Shows the full text of a label in the caller's own tooltip while the label is cut off.
 *
 * @param event A pointer's coming to the label, which is the event's target.
 */
export function showTooltipOnOverflow(event: Event, text: string, tooltip: VxTooltip): void {
  if (tooltip.classList.contains('touch-device')) return;
  const label = event.target as HTMLElement;
  const isCut = label.scrollWidth > label.offsetWidth || label.scrollHeight > label.offsetHeight;
  if (isCut) {
    tooltip.target = label;
    tooltip.setAttribute('label', text);
  } else {
    // No element has this id, so the tooltip lets go of the label that it showed before.
    tooltip.target = String(Math.random());
  }
  tooltip.visible = isCut;
}
