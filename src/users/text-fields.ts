import { Component, computed, effect, input } from '@angular/core';
import { ReadFieldComponent } from '../core/ui/read-field';
import { kitElements } from '../kit/angular';
import { type Addressed, readText, type TextName, type TextSession, writeText } from './text-session';

/** One field as a page shows it. A page has a table of them. */
export interface TextField<Form, Name extends TextName<Form> = TextName<Form>> {
  label: string;
  id?: string;
  name?: string;
  /** The text that the field edits. Without this, the field is read-only. */
  text?: Name;
  /** What a read-only field shows. */
  read?: (record: Form) => string;
  /** Label and id during an edit, if they differ. */
  edit?: { label?: string; id?: string };
  /** When a fault shows: after the field was left, already as it is changed, or always. */
  fault?: 'left' | 'changed' | 'always';
  /** What the browser may fill in, on pages on which people write about themselves. */
  autocomplete?: string;
  /** Whether the dropdown shows before its entries are loaded. Until then, others are read-only. */
  isListEarly?: boolean;
  /** The element takes no more characters than these. */
  maxLength?: number;
  isDisabled?: boolean;
  /** Whether a tooltip shows the full text. */
  hasTooltip?: boolean;
  /** Of twelve columns in a wide window, and on a tablet where that differs; phones show one field a line. */
  columns?: number;
  tabletColumns?: number;
}

/** Some texts of the record that a session holds, for reading or for editing. */
@Component({
  selector: 'app-text-fields',
  imports: [ReadFieldComponent, kitElements],
  templateUrl: './text-fields.html',
  styles: `
    vx-grid {
      row-gap: 1rem;
    }
  `,
})
export class TextFieldsComponent<Form extends Addressed> {
  readonly session =
    input.required<
      Pick<TextSession<object, Form>, 'countries' | 'edit' | 'form' | 'isEditing' | 'isRequired' | 'leave' | 'marks'>
    >();
  readonly fields = input.required<readonly TextField<Form>[]>();

  protected readonly lists = computed<Partial<Record<string, readonly string[]>>>(() => {
    const [codes, countries] = this.session().countries();
    return {
      countryCode: [...new Set(codes.map(({ dial_code }) => dial_code))],
      country: countries.map(({ name }) => name),
    };
  });

  constructor() {
    effect(() => {
      const session = this.session();
      if (!session.isEditing()) return;
      for (const { text, fault } of this.fields()) if (text && fault === 'always') session.leave(text);
    });
  }

  protected isPhone(name: string): boolean {
    return name === 'contactNumber' || name === 'phoneNumber';
  }

  protected text({ text, read }: TextField<Form>): string {
    const record = this.session().form();
    if (!record) return '';
    return text ? readText(record, text) : (read?.(record) ?? '');
  }

  protected change({ fault }: TextField<Form>, name: TextName<Form>, text: string): void {
    this.session().edit((form) => writeText(form, name, text));
    if (fault === 'changed') this.session().leave(name);
  }
}
