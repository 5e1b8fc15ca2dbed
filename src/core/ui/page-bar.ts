import { Directive, inject, input, type OnDestroy, type OnInit, TemplateRef } from '@angular/core';
import { Bars, type PageBar } from '../state/frame/bar';

/**
 * Defines the bar at the top of a narrow window while the page contains it: `<ng-container *appPageBar="'MANAGE
 * USERS'"><vx-icon slot="right" … /></ng-container>`. The frame adds its menu icon at the left, unless `menu: false`,
 * and its bell at the right with `bell: true`.
 */
@Directive({ selector: '[appPageBar]' })
export class PageBarDirective implements OnInit, OnDestroy {
  /** The title. */
  readonly appPageBar = input.required<string>();
  readonly appPageBarId = input<string>();
  readonly appPageBarMenu = input(true);
  readonly appPageBarBell = input(false);
  private readonly bars = inject(Bars);
  private readonly bar: PageBar = {
    title: this.appPageBar,
    id: this.appPageBarId,
    hasMenu: this.appPageBarMenu,
    hasBell: this.appPageBarBell,
    icons: inject<TemplateRef<unknown>>(TemplateRef),
  };

  ngOnInit(): void {
    this.bars.add(this.bar);
  }

  ngOnDestroy(): void {
    this.bars.remove(this.bar);
  }
}
