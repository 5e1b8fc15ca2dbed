import { Directive, ElementRef, inject, output } from '@angular/core';

type Field = HTMLElement & { value?: string | null };

/** Reports that the user picked another value in a dropdown. */
@Directive({
  selector: '[appActiveChanged]',
  host: { '(click)': 'remember()', '(active-changed)': 'compare($event)' },
})
export class ActiveChangedDirective {
  readonly valueChanged = output<void>();
  private readonly element = inject<ElementRef<Field>>(ElementRef).nativeElement;
  /** The value when the user clicked; without a click the page itself has set it. */
  private originalValue?: string;

  protected remember(): void {
    this.originalValue = this.element.value ?? '';
  }

  /** Hears the dropdown itself and its options. */
  protected compare({ target }: Event): void {
    const { value } = target as Field;
    if (value && this.originalValue !== undefined && value !== this.originalValue) this.valueChanged.emit();
  }
}
