import { type LocationChangeEvent, PathLocationStrategy, PlatformLocation } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Covers } from './covers';

/** What the browser's history keeps for one entry. */
interface Entry {
  /** The router numbers the pages, from the first of the application on. */
  ɵrouterPageId?: number;
  /** The entry is a step on its page, not a page. */
  isStep?: boolean;
}

/** Without the mark of a step, which the router would take along to other pages. */
function pageOf({ isStep: _, ...page }: Entry): Entry {
  return page;
}

/** Long enough for what was closed to be gone. */
const moment = 100;

/** Browsers move within a page in some milliseconds, and say nothing if there is nowhere to go. */
const patience = 1000;

/**
 * Lets Back close what covers the page. The first cover of a page adds a step to the browser's history. Leaving the step
 * closes the topmost cover, and leads back onto the step while others remain. When nothing is open, Back passes over the
 * step to the page before, and the page that follows takes its place. So it needs no removal, which could end a
 * navigation that has just begun. The router never hears of the step.
 *
 * One step serves all covers: browsers skip entries that a page adds without a press, and after Back there is none.
 */
@Injectable({ providedIn: 'root' })
export class WayBack extends PathLocationStrategy {
  private readonly covers = inject(Covers);
  private readonly browser = inject(PlatformLocation);
  /** The browser's own function: telemetry, which comes later, counts pages by it. */
  private readonly addEntry = history.pushState.bind(history);
  /** The page that the router shows. After Back it may still have to ask whether the user may leave it. */
  private page: number | undefined;
  private wasOnStep = false;
  /** Back has left the step, which is still ahead. */
  private isStepAhead = false;
  /** A move of our own is under way. What the router writes waits for its end. */
  private moving: ReturnType<typeof setTimeout> | undefined;
  private readonly waiting: (() => void)[] = [];

  constructor() {
    super(inject(PlatformLocation));
    this.covers.changes$.subscribe(() => this.cover());
  }

  get hasPageBefore(): boolean {
    return Boolean(this.entry.ɵrouterPageId);
  }

  /** Whether Back stays within the application. */
  get isWithin(): boolean {
    return this.hasPageBefore || Boolean(this.covers.top);
  }

  override getState(): unknown {
    return pageOf(this.entry);
  }

  override pushState(state: Entry, title: string, url: string, query: string): void {
    this.write(() => {
      if (this.entry.isStep) super.replaceState(pageOf(state), title, url, query);
      else super.pushState(pageOf(state), title, url, query);
    });
  }

  override replaceState(state: Entry, title: string, url: string, query: string): void {
    this.write(() => {
      const { isStep } = this.entry;
      const isSamePage = this.path(true) === this.prepareExternalUrl(url + query);
      const entry = isStep && isSamePage ? { ...state, isStep } : pageOf(state);
      const replace = (): void => super.replaceState(entry, title, url, query);
      if (!isStep || isSamePage) return replace();
      // The page itself lies below the step.
      this.waiting.unshift(replace);
      this.move(-1);
    });
  }

  override onPopState(listener: (event: LocationChangeEvent) => void): void {
    super.onPopState((event) => {
      if (event.type !== 'popstate' || !this.isOwn()) listener(event);
      // No page was left or opened: telemetry need not count one.
      else (event as unknown as Event).stopImmediatePropagation();
      this.wasOnStep = Boolean(this.entry.isStep);
    });
  }

  private get entry(): Entry {
    return (this.browser.getState() ?? {}) as Entry;
  }

  /** Whether the move was one between a page and its step. */
  private isOwn(): boolean {
    if (this.moving) {
      this.rest();
      return true;
    }
    const { isStep = false, ɵrouterPageId } = this.entry;
    if (ɵrouterPageId !== this.page || isStep === this.wasOnStep) {
      // The user may have stayed on a page with something open.
      this.coverSoon();
      return false;
    }
    if (!isStep) {
      this.isStepAhead = true;
      // What the user has closed just before goes first.
      setTimeout(() => this.goBack());
    }
    return true;
  }

  private goBack(): void {
    const { top } = this.covers;
    if (!top) return this.browser.back();
    top.leave();
    this.coverSoon();
  }

  private write(change: () => void): void {
    const run = (): void => {
      change();
      const { isStep = false, ɵrouterPageId } = this.entry;
      this.page = ɵrouterPageId;
      this.wasOnStep = isStep;
      this.isStepAhead = false;
      this.coverSoon();
    };
    if (this.moving) this.waiting.push(run);
    else run();
  }

  private coverSoon(): void {
    setTimeout(() => this.cover(), moment);
  }

  /** Goes onto the step if something covers the page. */
  private cover(): void {
    const { entry } = this;
    if (!this.covers.top || entry.isStep || this.moving || entry.ɵrouterPageId !== this.page) return;
    if (this.isStepAhead) return this.move(1);
    this.addEntry({ ...entry, isStep: true }, '', this.browser.href);
    this.wasOnStep = true;
  }

  private move(steps: 1 | -1): void {
    this.isStepAhead = false;
    this.moving = setTimeout(() => this.rest(), patience);
    this.browser.historyGo?.(steps);
  }

  private rest(): void {
    clearTimeout(this.moving);
    this.moving = undefined;
    while (!this.moving && this.waiting.length) this.waiting.shift()!();
    this.coverSoon();
  }
}
