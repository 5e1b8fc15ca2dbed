import type { Observable } from 'rxjs';
import type { Point } from '../map-service';
import type { ShownMap } from './drawn-map';

/** Takes the place of a map where the browser cannot draw one, so that places can still be searched for. */
export class UndrawnMap implements ShownMap {
  readonly isDrawn = false;

  constructor(
    public center: Point,
    readonly token: Observable<string>,
  ) {}

  moveTo(center: Point | undefined): void {
    if (center) this.center = center;
  }

  onClick(): void {}
  mark(): void {}
  markDevice(): void {}
  name(): void {}
  clear(): void {}
  openPopup(): void {}
  closePopup(): void {}
  addName(): void {}
  resize(): void {}
  remove(): void {}
}
