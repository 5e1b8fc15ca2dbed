import { pxToRem, remToPx } from '../../foundation/platform';

/** A point on the overlay's outline, in pixels of the window, and the angle of the edge it lies on. */
interface ArrowPoint {
  x: number;
  y: number;
  rotation: number;
}

/** Half the arrow's base, its height and the least distance between base and corner, in rem. */
const small = { halfBase: 0.375, height: 0.5, corner: 0.5 };
const large = { halfBase: 0.5625, height: 0.75, corner: 0.75 };

const limited = (value: number, from: number, to: number): number => Math.min(Math.max(value, from), to);

/**
 * Where the pointer triangle of an overlay sits, and which way it points. The triangle is drawn pointing up and turns
 * about the middle of its base; its position is that of its box within the overlay, in rem.
 */
export class ArrowPosition {
  arrowPositionX = 0;
  arrowPositionY = 0;
  arrowRotation = 0;

  constructor(
    private readonly target: Element,
    private readonly overlay: Element,
    private readonly scale: string,
  ) {}

  /** Answers false when the overlay covers the target, so that no edge faces it. */
  compute(): boolean {
    const size = this.scale === 's' || this.scale === 'm' ? small : large;
    const overlay = this.overlay.getBoundingClientRect();
    const point = this.point(this.target.getBoundingClientRect(), overlay, remToPx(size.halfBase + size.corner));
    if (!point) return false;
    this.arrowPositionX = pxToRem(point.x - overlay.left) - size.halfBase;
    this.arrowPositionY = pxToRem(point.y - overlay.top) - size.height;
    this.arrowRotation = -270 - point.rotation;
    return true;
  }

  private point(target: DOMRect, overlay: DOMRect, corner: number): ArrowPoint | undefined {
    const left = overlay.left + corner;
    const right = overlay.right - corner;
    const top = overlay.top + corner;
    const bottom = overlay.bottom - corner;

    if (target.left <= overlay.right && target.right >= overlay.left) {
      const middle = (Math.max(target.left, overlay.left) + Math.min(target.right, overlay.right)) / 2;
      const x = limited(middle, left, right);
      if (target.top < overlay.top) return { x, y: overlay.top, rotation: 90 };
      if (target.bottom > overlay.bottom) return { x, y: overlay.bottom, rotation: 270 };
      return undefined;
    }
    const onLeft = target.right < overlay.left;
    const edge = onLeft ? { x: overlay.left, rotation: 180 } : { x: overlay.right, rotation: 0 };
    if (target.top <= overlay.bottom && target.bottom >= overlay.top) {
      const middle = (Math.max(target.top, overlay.top) + Math.min(target.bottom, overlay.bottom)) / 2;
      return { ...edge, y: limited(middle, top, bottom) };
    }
    return { ...edge, y: target.top > overlay.bottom ? bottom : top };
  }
}
