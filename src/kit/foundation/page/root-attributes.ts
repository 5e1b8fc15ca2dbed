/** Attributes of the document's root element. */
export const RootAttributes = {
  setHTMLAttribute(name: string, value: string): void {
    document.documentElement.setAttribute(name, value);
  },
  removeHTMLAttribute(name: string): void {
    document.documentElement.removeAttribute(name);
  },
};
