import './vx-table-cell.tokens';

/** Defines a boolean property that is stored in its attribute only. */
function flagAttribute(target: HTMLElement, name: string): void {
  Object.defineProperty(target, name, {
    get(this: HTMLElement) {
      return this.hasAttribute(name);
    },
    set(this: HTMLElement, on: unknown) {
      this.toggleAttribute(name, Boolean(on));
    },
  });
}

/** Defines a text property that is stored in its attribute only. */
function textAttribute(attribute: string): (target: HTMLElement, name: string) => void {
  return (target, name) =>
    Object.defineProperty(target, name, {
      get(this: HTMLElement) {
        return this.getAttribute(attribute) ?? undefined;
      },
      set(this: HTMLElement, text: unknown) {
        if (text == null) this.removeAttribute(attribute);
        else this.setAttribute(attribute, String(text));
      },
    });
}

/**
 * One value of a row. Tables hold thousands of cells, so a cell has neither a shadow tree nor updates of its own: its
 * row draws it, by its attributes.
 *
 * @slot - The value; several elements stand one below the other.
 */
export class VxTableCell extends HTMLElement {
  static readonly observedAttributes = ['min-width'];

  /** Aligns the text at the end of the cell, as for numbers. */
  @flagAttribute number!: boolean;
  /** As narrow as an icon, whatever `columns` says. */
  @flagAttribute icon!: boolean;
  @flagAttribute condensed!: boolean;
  /** Holds the checkbox that selects the row. */
  @flagAttribute checkbox!: boolean;
  /** 2.5rem unless told otherwise. */
  @textAttribute('min-width') minWidth?: string;
  /** How many of the row's 24 columns it spans, from 0 to 24. */
  @textAttribute('columns') columns?: string;
  /** The same on narrow windows, and on those of medium width. */
  @textAttribute('col-s') colS?: string;
  @textAttribute('col-m') colM?: string;

  private readonly internals = this.attachInternals();

  constructor() {
    super();
    this.internals.role = 'gridcell';
  }

  /** A read-only row cannot be selected, so its cells have the role that they have in a plain table. */
  set _readonly(isReadonly: boolean) {
    this.internals.role = isReadonly ? 'cell' : 'gridcell';
  }

  attributeChangedCallback(_name: string, _old: string | null, value: string | null): void {
    this.style.minWidth = value ?? '';
  }
}

customElements.define('vx-table-cell', VxTableCell);

declare global {
  interface HTMLElementTagNameMap {
    'vx-table-cell': VxTableCell;
  }
}
