import { afterRenderEffect, Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, of, startWith, switchMap } from 'rxjs';
import { UiKitModule } from '../../kit/angular';
import type { PageDataState } from './page-data-state';

/** Shows a page's content, or in its place that it is loading or could not be loaded. */
@Component({
  selector: 'app-component-wrapper',
  imports: [UiKitModule],
  template: `
    @switch (shown()) {
      @case ('error') {
        <vx-empty-state [icon]="errorIcon()" [label]="errorMessage()" />
      }
      @case ('spinner') {
        <vx-spinner [label]="loadingMessage()" />
      }
    }
    <!-- The content loads its own data meanwhile and keeps its state. -->
    <div [class.content]="shown() === 'content'" [hidden]="shown() !== 'content'"><ng-content /></div>
    <div class="room"></div>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    .content {
      display: contents;
    }
    /* Below content that is longer than the page; the page's own padding ends with the page. */
    .room {
      height: var(--room-below, 0);
    }
    vx-spinner {
      display: flex;
      flex-direction: column;
      justify-content: center;
      height: 100%;
    }
  `,
})
export class ComponentWrapperComponent {
  readonly pageDataState = input<PageDataState>();
  /** The state of a page's `ListPage`; given, it counts alone. */
  readonly listState = input<'loading' | 'rows' | 'failed'>();
  readonly errorIcon = input('error');
  readonly errorMessage = input(
    'We are experiencing difficulty displaying this page at this moment. Please refresh the page or try again later',
  );
  readonly loadingMessage = input('Loading');

  private readonly flags = toSignal(
    toObservable(this.pageDataState).pipe(
      // A state that was never set tells nothing, also not that the one before it no longer counts.
      switchMap((state) =>
        state
          ? combineLatest([state.isLoading.state$, state.hasError.state$]).pipe(startWith(undefined))
          : of(undefined),
      ),
    ),
  );

  protected readonly shown = computed(() => {
    const listState = this.listState();
    if (listState) return ({ loading: 'spinner', rows: 'content', failed: 'error' } as const)[listState];
    const [isLoading, hasError] = this.flags() ?? [];
    return hasError ? 'error' : isLoading ? 'spinner' : 'content';
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Hidden content loses the focus. It goes back there, unless the user has moved on meanwhile.
    let left: Element | null = null;
    effect(() => {
      const { activeElement } = document;
      if (this.shown() !== 'content' && host.contains(activeElement)) left = activeElement;
    });
    afterRenderEffect(() => {
      if (this.shown() !== 'content') return;
      if (document.activeElement === document.body) (left as HTMLElement | null)?.focus({ preventScroll: true });
      left = null;
    });
  }
}
