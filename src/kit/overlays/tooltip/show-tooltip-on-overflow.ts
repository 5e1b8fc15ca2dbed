import './vx-tooltip';
import type { VxTooltip } from './vx-tooltip';

/**
 * Shows the full text of a label in the caller's own tooltip while the label is cut off.
 *
 * @param event The event of a pointer that enters the label. Its target is the label.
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

/** The tooltip of an element's own labels. Most labels fit, so only an element that the pointer has reached gets one. */
export function overflowTooltip(root: HTMLElement | DocumentFragment): VxTooltip {
  const present = root.querySelector<VxTooltip>('vx-tooltip.overflow');
  if (present) return present;
  const tooltip = document.createElement('vx-tooltip');
  tooltip.className = 'overflow';
  tooltip.placement = 'bottom-left';
  tooltip.positionFixedAdjustment = true;
  root.append(tooltip);
  return tooltip;
}
