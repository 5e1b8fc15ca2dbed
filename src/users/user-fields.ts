import { Component, computed, effect, inject, input } from '@angular/core';
import type { UserRecord } from '../core/records/users';
import { ReadFieldComponent } from '../core/ui/read-field';
import { UiKitModule } from '../kit/angular';
import { UserSession } from './user-session';
import { readUserText, type UserText, userTextRules, writeUserText } from './user-texts';

/** One field as a page shows it. A page has a table of them. */
export interface UserField {
  label: string;
  id?: string;
  name?: string;
  /** What it edits; without it the field is only read. */
  text?: UserText;
  /** What a field shows that is only read. */
  read?: (user: UserRecord) => string;
  /** While it is edited, where these differ. */
  edit?: { label?: string; id?: string };
  /** When a fault shows: after the field was left, already as it is changed, or always. */
  fault?: 'left' | 'changed' | 'always';
  /** The list is there before its entries. */
  isListEarly?: boolean;
  /** The element takes no more characters than the text may have. */
  isLimited?: boolean;
  isDisabled?: boolean;
  /** A tooltip tells a long text whole. */
  hasTooltip?: boolean;
  /** Of twelve columns in a wide window; narrow ones show one field a line. */
  columns?: number;
}

/** Some fields of the user that the page's session holds, for reading or for editing. */
@Component({
  selector: 'app-user-fields',
  imports: [ReadFieldComponent, UiKitModule],
  templateUrl: './user-fields.html',
})
export class UserFieldsComponent {
  protected readonly session = inject(UserSession);
  readonly fields = input.required<readonly UserField[]>();

  protected readonly lists = computed<Partial<Record<UserText, readonly string[]>>>(() => {
    const [codes, countries] = this.session.countries();
    return {
      countryCode: [...new Set(codes.map(({ dial_code }) => dial_code))],
      country: countries.map(({ name }) => name),
    };
  });

  constructor() {
    effect(() => {
      if (!this.session.isEditing()) return;
      for (const { text, fault } of this.fields()) if (text && fault === 'always') this.session.leave(text);
    });
  }

  protected text({ text, read }: UserField): string {
    const user = this.session.form();
    if (!user) return '';
    return text ? readUserText(user, text) : (read?.(user) ?? '');
  }

  protected maxLength({ text, isLimited }: UserField): number | undefined {
    return isLimited && text ? userTextRules[text].maxLength : undefined;
  }

  protected change({ fault }: UserField, name: UserText, text: string): void {
    this.session.edit((user) => writeUserText(user, name, text));
    if (fault === 'changed') this.session.leave(name);
  }
}
