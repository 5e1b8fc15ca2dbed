/** Milliseconds for which the file can be had. */
const patience = 10 * 60_000;

/** Lets the browser keep a file made here under a name. */
export function saveFile(name: string, content: BlobPart, type: string): void {
  const address = URL.createObjectURL(new Blob([content], { type }));
  const link = Object.assign(document.createElement('a'), { href: address, download: name, hidden: true });
  document.body.append(link);
  link.click();
  link.remove();
  // An iPhone reads the address only after its user has agreed to the download.
  setTimeout(() => URL.revokeObjectURL(address), patience);
}
