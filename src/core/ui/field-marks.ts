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
 * The errors of a form's fields, by the ids of the fields. The form's component provides it, and `appField` registers
 * each field. Only fields on the page can have an error, which disappears together with its field.
 */
@Injectable()
export class FieldMarks {
  private readonly messages = signal<ReadonlyMap<string, string>>(new Map());
  private readonly fields = new Map<string, number>();

  mark(key: string, message: string): void {
    if (this.isShown(key)) this.messages.update((messages) => new Map(messages).set(key, message));
  }

  clear(key: string): void {
    this.keep((other) => other !== key);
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

  /**
   * Call when an entry of a repeated part is removed. Its errors are cleared, and those of later entries move with
   * their fields.
   */
  removeEntry(number: number): void {
    const messages = new Map<string, string>();
    for (const [key, message] of this.messages()) {
      const [, name, entry] = /^(.*_)(\d+)$/.exec(key) ?? [];
      if (!entry || Number(entry) < number) messages.set(key, message);
      else if (Number(entry) > number) messages.set(`${name}${Number(entry) - 1}`, message);
    }
    this.messages.set(messages);
  }

  /** Called by `appField` when its field appears. */
  add(key: string): void {
    this.fields.set(key, (this.fields.get(key) ?? 0) + 1);
  }

  /** Called by `appField` when its field disappears. */
  remove(key: string): void {
    const left = (this.fields.get(key) ?? 1) - 1;
    if (left) this.fields.set(key, left);
    else this.fields.delete(key);
    // Wait until rendering has ended: when entries are renumbered, another field may take over this key.
    queueMicrotask(() => this.keep((other) => this.isShown(other)));
  }

  private keep(isKept: (key: string) => boolean): void {
    this.messages.update((messages) => {
      const kept = [...messages].filter(([key]) => isKept(key));
      return kept.length === messages.size ? messages : new Map(kept);
    });
  }
}

/** Sets the id of a field and shows its error. If `error` is bound, only the message comes from here. */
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
