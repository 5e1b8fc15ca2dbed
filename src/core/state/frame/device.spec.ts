import { copyToClipboard } from './device';

it('fails to copy when the browser refuses, and leaves nothing behind', async () => {
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never);
  const copied: string[] = [];
  const command = vi.spyOn(document, 'execCommand').mockImplementation(() => {
    copied.push(String(getSelection()) || (document.activeElement as HTMLInputElement).value);
    return copied.length === 1;
  });
  await copyToClipboard('+1 555');
  await expect(copyToClipboard('+1 555')).rejects.toThrow();
  expect(copied).toEqual(['+1 555', '+1 555']);
  expect(document.querySelector('input')).toBeNull();
  command.mockRestore();
  vi.restoreAllMocks();
});
