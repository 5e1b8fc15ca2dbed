import { Component, computed, inject, Injectable, type Signal, signal } from '@angular/core';
import { kitElements } from '../../kit/angular';
import { KeepsPlaceDirective } from './directives/keeps-place-directive';
import { RemovablesComponent } from './removables';

/** Something that keeps rows out of a list. */
export interface Restriction {
  /** "Status" */
  name: string;
  /** "Requested, Assigned" */
  text: string;
  /** Whether the present layout has a field that shows it. */
  isField?: boolean;
  lift: () => void;
}

/** Everything that restricts the list of a page. The page provides it. */
@Injectable()
export class Restrictions {
  private readonly source = signal<Signal<readonly Restriction[]>>(signal([]));
  readonly all = computed(() => this.source()().filter(({ text }) => text));

  follow(all: Signal<readonly Restriction[]>): void {
    this.source.set(all);
  }
}

/** Marks for the restrictions that the present layout has no field for. Each can be removed. */
@Component({
  selector: 'app-restrictions',
  hostDirectives: [KeepsPlaceDirective],
  imports: [RemovablesComponent, kitElements],
  template: `
    <app-removables aria-label="Filtered by">
      @for (each of marks(); track each.name) {
        <vx-tag
          role="listitem"
          removable
          [label]="each.name + ': ' + each.text"
          [title]="each.text"
          (closed)="$event.stopPropagation(); each.lift()"
        />
      }
    </app-removables>
  `,
  styles: `
    :host {
      display: block;
    }
    :host([hidden]) {
      display: none;
    }
    vx-tag {
      max-width: 100%;
    }
  `,
  host: { '[hidden]': '!marks().length' },
})
export class RestrictionsComponent {
  private readonly restrictions = inject(Restrictions);
  protected readonly marks = computed(() => this.restrictions.all().filter(({ isField }) => !isField));
}

/** Says below "No orders" which restrictions keep rows out. Put it into the slot "footer" of the empty state. */
@Component({
  selector: 'app-held-back',
  template: '{{ text() }}',
  styles: `
    :host {
      color: var(--text-secondary);
      text-align: center;
      text-wrap: balance;
    }
  `,
})
export class HeldBackComponent {
  private readonly restrictions = inject(Restrictions, { optional: true });
  protected readonly text = computed(() => {
    const all = this.restrictions?.all() ?? [];
    return all.length ? `Filtered by ${all.map(({ name, text }) => `${name}: ${text}`).join('; ')}` : '';
  });
}
