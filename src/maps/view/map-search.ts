import { Component, computed, ElementRef, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  map,
  type Observable,
  of,
  Subject,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { kitElements } from '../../kit/angular';
import { MapService, type MapView, type Point } from '../map-service';

export interface FoundPlace extends Point {
  id: string;
  name: string;
  address: string;
}

/** Finds places by name and address, the nearest to the middle of the map first. */
@Component({
  selector: 'app-map-search',
  imports: [kitElements],
  template: `
    <vx-search
      #box
      label="Search for Location"
      [value]="text()"
      (focusin)="focused.emit()"
      (keyup)="handleKey($event)"
      (userChange)="type($event)"
      (clearsearch)="clear()"
    />
    <div id="locationMenu" role="listbox" aria-label="Found places" [hidden]="!isMenuShown() || !results().length">
      @for (place of results(); track place.id) {
        <vx-menu-item tabindex="0" [label]="place.name" [toggle]="false" (click)="pick(place, $event)" />
      }
    </div>
  `,
  styleUrl: './map-search.css',
  host: { '(document:click)': 'handlePageClick($event)', '(keydown.escape)': 'isMenuShown.set(false)' },
})
export class MapSearchComponent {
  private readonly service = inject(MapService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly box = viewChild.required<ElementRef<HTMLElement & { value: string }>>('box');

  readonly view = input<MapView>();
  /** The address of the marker. */
  readonly value = input('');
  /** The text in the box: the address, or what the user is typing. */
  readonly text = linkedSignal(() => this.value());
  readonly isTyped = computed(() => this.text() !== this.value());
  readonly focused = output();
  readonly picked = output<FoundPlace>();
  readonly cleared = output();

  protected readonly results = signal<readonly FoundPlace[]>([]);
  protected readonly isMenuShown = signal(false);
  private readonly typed = new Subject<string>();
  private answeredText = '';

  constructor() {
    this.typed
      .pipe(
        distinctUntilChanged(),
        switchMap((text) => this.search(text)),
        takeUntilDestroyed(),
      )
      .subscribe((results) => this.results.set(results));
  }

  clearResults(): void {
    this.results.set([]);
    this.answeredText = '';
  }

  protected type(text: string): void {
    this.text.set(text);
    this.typed.next(text);
    this.isMenuShown.set(true);
  }

  protected clear(): void {
    this.type('');
    this.cleared.emit();
  }

  protected pick(place: FoundPlace, { detail }: Event & { detail?: number }): void {
    // The chosen entry disappears, and the focus with it: return it to the box. Not after a touch, which would open the
    // keyboard.
    if (!detail) this.box().nativeElement.focus();
    this.isMenuShown.set(false);
    this.picked.emit(place);
  }

  protected handleKey({ key }: KeyboardEvent): void {
    if (key === 'Escape') return;
    this.type(this.box().nativeElement.value);
    // The entries react when the key is released, so this press already moves to the first one.
    if (key === 'ArrowDown') this.host.nativeElement.querySelector('vx-menu-item')?.focus();
  }

  protected handlePageClick({ target }: Event): void {
    if (!this.host.nativeElement.contains(target as Node)) this.isMenuShown.set(false);
  }

  /** Searches when the user pauses. If the text is the same again, the present results are kept. */
  private search(text: string): Observable<FoundPlace[]> {
    const view = this.view();
    if (!text || !view) {
      this.answeredText = '';
      return of([]);
    }
    if (text === this.answeredText) return EMPTY;
    return timer(300).pipe(
      switchMap(() => this.service.searchQuery(text, view)),
      tap(() => (this.answeredText = text)),
      map(({ results }) =>
        results.map(({ id, poi, address, position }) => ({
          id,
          name: poi?.name || address.freeformAddress,
          address: address.freeformAddress,
          latitude: position.lat,
          longitude: position.lon,
        })),
      ),
      catchError((error: unknown) => {
        console.error('Error occured while searching Location:', error);
        return EMPTY;
      }),
    );
  }
}
