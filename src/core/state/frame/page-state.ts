/** What a page shows: a spinner, its content, or that it could not be loaded. `app-component-wrapper` draws it. */
export type PageState = 'loading' | 'ready' | 'failed';
