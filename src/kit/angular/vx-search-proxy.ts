import { Directive, inject, input, type SimpleChanges } from '@angular/core';
import { outputFromObservable, outputToObservable } from '@angular/core/rxjs-interop';
import { debounceTime, tap } from 'rxjs';
import '../foundation/search/vx-search';
import type { VxSearch } from '../foundation/search/vx-search';
import { flag, KitProxy } from './kit-proxy';
import { KitValueAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-search', hostDirectives: [{ directive: KitValueAccessor, outputs: ['userChange'] }] })
export class VxSearchProxy extends KitProxy<VxSearch> {
  readonly label = input<string>();
  readonly value = input<string | null>();
  readonly searchArray = input<VxSearch['searchArray']>();
  readonly fields = input<readonly string[]>();
  readonly maxlength = input<string | number>();
  readonly disabled = input(false, { transform: flag });
  readonly multiline = input(false, { transform: flag });
  readonly wholeString = input(false, { transform: flag });
  readonly noClear = input(false, { transform: flag });
  readonly iconSearchEvent = input(false, { transform: flag });
  readonly marksText = input(false, { transform: flag });
  /** For searches on a server: the text once the user has paused. Lists that are loaded filter on `userChange`. */
  readonly searched = outputFromObservable(
    outputToObservable(inject(KitValueAccessor).userChange).pipe(
      debounceTime(300),
      tap((text) => (this.told = text)),
    ),
  );
  /** What `searched` has told last, until the page writes a value. */
  private told?: string;

  /** A page writes back the text that it was told. The user may have typed on by then, so that one stays out of the box. */
  override ngOnChanges(changes: SimpleChanges): void {
    const { value, ...others } = changes;
    const isEcho = this.told !== undefined && value?.currentValue === this.told;
    if (value) this.told = undefined;
    super.ngOnChanges(isEcho ? others : changes);
  }
}
