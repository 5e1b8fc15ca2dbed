import { StateStore } from '../state/frame/state-store';

/** How the loading of a page's data stands; `app-component-wrapper` shows it. */
export class PageDataState {
  readonly isLoading = new StateStore<boolean>();
  readonly hasError = new StateStore<boolean>();

  /** A page that does not begin by loading shows its content until it sets a state. */
  constructor(isLoading = true) {
    if (isLoading) this.setPageIsLoading();
  }

  setPageIsLoading(): void {
    this.set(true, false);
  }

  setPageLoadSuccess(): void {
    this.set(false, false);
  }

  setPageLoadError(): void {
    this.set(false, true);
  }

  private set(isLoading: boolean, hasError: boolean): void {
    this.isLoading.updateState(isLoading);
    this.hasError.updateState(hasError);
  }
}
