import { Directive, inject, input } from '@angular/core';
import { outputFromObservable, outputToObservable } from '@angular/core/rxjs-interop';
import { debounceTime } from 'rxjs';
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
  /** For searches on a server: the text once the user has paused. Lists that are loaded filter on `userChange`. */
  readonly searched = outputFromObservable(
    outputToObservable(inject(KitValueAccessor).userChange).pipe(debounceTime(300)),
  );
}
