/** What Safari 16.4 to 17.3 and Firefox of that time lack of what is used here. */
if (!('checkVisibility' in Element.prototype)) {
  Object.defineProperty(Element.prototype, 'checkVisibility', {
    configurable: true,
    value(this: Element, { visibilityProperty = false }: CheckVisibilityOptions = {}): boolean {
      return (
        this.getClientRects().length > 0 && (!visibilityProperty || getComputedStyle(this).visibility === 'visible')
      );
    },
  });
}
