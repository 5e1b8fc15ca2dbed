import { Directive, inject, input, type OnDestroy, type OnInit, TemplateRef } from '@angular/core';
import { Bars, type PageBar } from '../state/frame/bar';

/**
 * Says what the bar at the top of a narrow window holds for as long as the page has this element:
 * `<ng-container *appPageBar="'MANAGE USERS'"><vx-icon slot="right" … /></ng-container>`.
 * The frame adds its icon for the menu at the left, unless the page has one of its own there (`menu: false`), and its bell
 * at the right where the page asks for it (`bell: true`).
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
