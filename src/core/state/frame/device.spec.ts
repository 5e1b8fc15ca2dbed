import { TestBed } from '@angular/core/testing';
import { Device } from './device';

it('fails to copy when the browser refuses, and leaves nothing behind', async () => {
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never);
  const device = TestBed.inject(Device);
  const copied: string[] = [];
  const command = vi.spyOn(document, 'execCommand').mockImplementation(() => {
    copied.push(String(getSelection()) || (document.activeElement as HTMLInputElement).value);
    return copied.length === 1;
  });
  await device.copyToClipboard('+1 555');
  await expect(device.copyToClipboard('+1 555')).rejects.toThrow();
  expect(copied).toEqual(['+1 555', '+1 555']);
  expect(document.querySelector('input')).toBeNull();
  command.mockRestore();
  vi.restoreAllMocks();
});
