export interface PanelRequest {
  /** The size that the panel would like to have. */
  panel: { width: number; height: number };
  target: { left: number; top: number; right: number; bottom: number };
  window: { width: number; height: number };
  horizontal?: string | null;
  vertical?: string | null;
  /** The panel stands beside the target and never covers it. */
  noOverlap?: boolean;
}

interface PanelFit {
  left: number;
  top: number;
  maxWidth: number;
  maxHeight: number;
}

const within = (value: number, size: number, room: number): number => Math.max(Math.min(value, room - size), 0);

function columns({ panel, target, horizontal }: PanelRequest): number[] {
  const left = target.left;
  const right = target.right - panel.width;
  const center = (target.left + target.right - panel.width) / 2;
  if (horizontal === 'right') return [right];
  if (horizontal === 'center') return [center];
  return horizontal === 'left' ? [left] : [left, right, center];
}

/** The tops to try. A panel that is aligned with an edge of the target itself covers the target. */
function rows({ panel, target, vertical, noOverlap }: PanelRequest): number[] {
  const below = target.bottom;
  const above = target.top - panel.height;
  if (vertical === 'middle') return [(target.top + target.bottom - panel.height) / 2];
  if (vertical === 'top') return [noOverlap ? below : target.top];
  if (vertical === 'bottom') return [noOverlap ? above : target.bottom - panel.height];
  return [below, above];
}

/**
 * Fits a panel to the field it belongs to: below it, else above, else beside it, else where most of it can be seen. The
 * panel stays within the window; `maxWidth` and `maxHeight` are the room that it has there.
 */
export function fitPanel(request: PanelRequest): PanelFit {
  const { panel, target, window, noOverlap } = request;
  const fitsAcross = (left: number): boolean => left >= 0 && left + panel.width <= window.width;
  const fitsDown = (top: number): boolean => top >= 0 && top + panel.height <= window.height;

  const lefts = columns(request);
  const tops = rows(request);
  const left = within(lefts.find(fitsAcross) ?? lefts[0]!, panel.width, window.width);
  const top = tops.find(fitsDown);
  if (top !== undefined) return { left, top, maxWidth: window.width, maxHeight: window.height - top };

  const beside = [target.right, target.left - panel.width].find(fitsAcross);
  if (beside !== undefined && panel.height <= window.height) {
    const inside = within(target.top, panel.height, window.height);
    return { left: beside, top: inside, maxWidth: window.width - beside, maxHeight: window.height - inside };
  }

  const roomBelow = window.height - target.bottom;
  const roomAbove = target.top;
  if (!noOverlap && panel.height <= window.height) {
    const covering = within(tops[0]!, panel.height, window.height);
    return { left, top: covering, maxWidth: window.width, maxHeight: window.height - covering };
  }
  const maxHeight = Math.max(roomBelow, roomAbove, 0);
  return {
    left,
    top: roomBelow >= roomAbove ? target.bottom : target.top - Math.min(panel.height, maxHeight),
    maxWidth: window.width,
    maxHeight,
  };
}
