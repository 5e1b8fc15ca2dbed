import { Directive, ElementRef, inject, output } from '@angular/core';

type Field = HTMLElement & { value?: string | null };

/** Reports that the user chose another date, or cleared it. */
@Directive({
  selector: '[appUnsavedChanges]',
  host: { '(click)': 'remember()', '(value-changed)': 'compare($event)' },
})
export class UnsavedChangesDirective {
  readonly valueChanged = output<void>();
  private readonly element = inject<ElementRef<Field>>(ElementRef).nativeElement;
  private originalValue?: string | null;

  protected remember(): void {
    this.originalValue = this.element.value;
  }

  protected compare({ target }: Event): void {
    const { value } = target as Field;
    const before = this.originalValue;
    // Only the first change after a click is the user's; the page may set further ones.
    this.originalValue = undefined;
    if (before === undefined ? value === null : value !== undefined && value !== before) this.valueChanged.emit();
  }
}
