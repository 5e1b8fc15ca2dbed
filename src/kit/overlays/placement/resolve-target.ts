const wrongType = `

The "target" property is not of valid type.
The "target" property can take string value corresponding to the id of the target.
It can also have its value equal to a DOM Node reference (instance of HTMLElement)
`;

/**
 * The element that something floats beside, given itself or by its id. The id is first looked for beside the owner, so
 * it may occur once in every parent element.
 */
export function resolveTarget(owner: Element, target: unknown): Element | null {
  if (target == null || target === '') return null;
  if (target instanceof Element) return target;
  if (typeof target !== 'string') throw new Error(wrongType);
  return owner.parentElement?.querySelector(`#${CSS.escape(target)}`) ?? document.getElementById(target);
}

/** Only an id can be written into an attribute. */
export const targetConverter = {
  toAttribute: (target: unknown): string | null => (typeof target === 'string' ? target : null),
};
