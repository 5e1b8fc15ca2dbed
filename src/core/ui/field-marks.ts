import {
  Directive,
  ElementRef,
  Injectable,
  type OnChanges,
  type OnDestroy,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';

/**
 * The field errors of one form, by the id of each field. The component that owns the form provides it; `appField` ties the
 * fields to it. Only fields on the page can be marked, and a mark goes with its field.
 */
@Injectable()
export class FieldMarks {
  private readonly messages = signal<ReadonlyMap<string, string>>(new Map());
  private readonly fields = new Map<string, number>();

  mark(key: string, message: string): void {
    if (this.isShown(key)) this.messages.update((messages) => new Map(messages).set(key, message));
  }

  /** Clears one mark, or all. */
  clear(key?: string): void {
    this.keep((other) => key !== undefined && other !== key);
  }

  message(key: string): string | undefined {
    return this.messages().get(key);
  }

  /** Whether the field is on the page. */
  isShown(key: string): boolean {
    return this.fields.has(key);
  }

  /** Whether any field is marked, or any of these. */
  any(keys?: readonly string[]): boolean {
    return [...this.messages().keys()].some((key) => this.isShown(key) && (!keys || keys.includes(key)));
  }

  /** An entry of a repeated part was removed: its marks go and those of later entries follow their fields. */
  removeEntry(number: number): void {
    const messages = new Map<string, string>();
    for (const [key, message] of this.messages()) {
      const [, name, entry] = /^(.*_)(\d+)$/.exec(key) ?? [];
      if (!entry || Number(entry) < number) messages.set(key, message);
      else if (Number(entry) > number) messages.set(`${name}${Number(entry) - 1}`, message);
    }
    this.messages.set(messages);
  }

  /** For `appField`: the field has come onto the page. */
  add(key: string): void {
    this.fields.set(key, (this.fields.get(key) ?? 0) + 1);
  }

  /** For `appField`: the field has left the page. */
  remove(key: string): void {
    const left = (this.fields.get(key) ?? 1) - 1;
    if (left) this.fields.set(key, left);
    else this.fields.delete(key);
    // Not at once: when entries are renumbered, another field takes this key in the same drawing of the page.
    queueMicrotask(() => this.keep((other) => this.isShown(other)));
  }

  private keep(isKept: (key: string) => boolean): void {
    this.messages.update((messages) => {
      const kept = [...messages].filter(([key]) => isKept(key));
      return kept.length === messages.size ? messages : new Map(kept);
    });
  }
}

/** Gives a field of the kit its id and shows its mark. With `error` bound, the mark only supplies the message. */
@Directive({ selector: '[appField]', host: { '[id]': 'appField()' } })
export class FieldDirective implements OnChanges, OnDestroy {
  readonly appField = input.required<string>();
  readonly error = input<unknown>();
  private readonly marks = inject(FieldMarks);
  private readonly element =
    inject<ElementRef<HTMLElement & { error?: boolean; errorMessage?: string }>>(ElementRef).nativeElement;
  private key?: string;

  constructor() {
    effect(() => {
      const message = this.marks.message(this.appField());
      this.element.errorMessage = message;
      if (this.error() === undefined) this.element.error = message !== undefined;
    });
  }

  clearMark(): void {
    this.marks.clear(this.appField());
  }

  ngOnChanges(): void {
    const key = this.appField();
    if (key === this.key) return;
    this.ngOnDestroy();
    this.marks.add((this.key = key));
  }

  ngOnDestroy(): void {
    if (this.key !== undefined) this.marks.remove(this.key);
  }
}
