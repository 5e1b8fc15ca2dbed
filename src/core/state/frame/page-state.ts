/** What a page shows: a spinner, its content, or that it could not be loaded. `app-component-wrapper` draws it. */
export type PageState = 'loading' | 'ready' | 'failed';

/** The state of a page that shows what `untilRead` gives. */
export function pageStateOf(answer: object | null | undefined): PageState {
  return answer ? 'ready' : answer === null ? 'failed' : 'loading';
}
