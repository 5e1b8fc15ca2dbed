/** Milliseconds until the file's address is released. */
const patience = 10 * 60_000;

/** Offers a file that was made on this page as a download. */
export function saveFile(name: string, content: BlobPart, type: string): void {
  const address = URL.createObjectURL(new Blob([content], { type }));
  const link = Object.assign(document.createElement('a'), { href: address, download: name, hidden: true });
  document.body.append(link);
  link.click();
  link.remove();
  // Release the address late: iPhones read it only after the user has agreed to the download.
  setTimeout(() => URL.revokeObjectURL(address), patience);
}
