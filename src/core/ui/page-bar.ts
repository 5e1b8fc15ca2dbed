import {
  Directive,
  DOCUMENT,
  effect,
  inject,
  input,
  type OnDestroy,
  type OnInit,
  TemplateRef,
  untracked,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { wayOut } from '../../kit/overlays/layers/way-out';
import { Bars, type PageBar } from '../state/frame/bar';
import { type Cover, Covers } from '../state/frame/covers';

/**
 * Defines the bar at the top of a narrow window while the page contains it: `<ng-container *appPageBar="'MANAGE
 * USERS'"><vx-icon slot="right" … /></ng-container>`. The frame adds its menu icon at the left, unless `menu: false`,
 * and its bell at the right with `bell: true`.
 *
 * A second bar of a page, or one that has lost its menu, is that of a record or of whatever else covers the page: Back
 * then presses its ✕ or arrow.
 */
@Directive({ selector: '[appPageBar]' })
export class PageBarDirective implements OnInit, OnDestroy {
  /** The title. */
  readonly appPageBar = input.required<string>();
  readonly appPageBarId = input<string>();
  readonly appPageBarMenu = input(true);
  readonly appPageBarBell = input(false);
  private readonly bars = inject(Bars);
  private readonly covers = inject(Covers);
  private readonly document = inject(DOCUMENT);
  private readonly bar: PageBar = {
    page: inject(ActivatedRoute, { optional: true }),
    title: this.appPageBar,
    id: this.appPageBarId,
    hasMenu: this.appPageBarMenu,
    hasBell: this.appPageBarBell,
    icons: inject<TemplateRef<unknown>>(TemplateRef),
  };

  private readonly cover: Cover = {
    isBeside: true,
    leave: () => wayOut(this.document.querySelector('app-phone-bar')!)?.click(),
  };
  private hasPageBelow = false;

  constructor() {
    effect(() => {
      const hasMenu = this.appPageBarMenu();
      untracked(() => {
        if (hasMenu) this.covers.remove(this.cover);
        else if (this.hasPageBelow) this.covers.enter(this.cover);
      });
      this.hasPageBelow ||= hasMenu;
    });
  }

  ngOnInit(): void {
    this.hasPageBelow = this.bars.hasBarOf(this.bar.page);
    this.bars.add(this.bar);
  }

  ngOnDestroy(): void {
    this.bars.remove(this.bar);
    this.covers.remove(this.cover);
  }
}
