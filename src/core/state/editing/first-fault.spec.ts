import { leadTo } from './first-fault';

it('leads to the head of a list that is longer than the window, because it tells the fault there', () => {
  const page = document.createElement('div');
  page.innerHTML = `
    <div style="height: 300vh"></div>
    <section tabindex="-1">
      <p>Please choose one</p>
      ${'<input type="checkbox" style="display: block; height: 10vh">'.repeat(20)}
    </section>`;
  document.body.append(page);

  leadTo(page.querySelector('section')!);
  const { top, bottom } = page.querySelector('p')!.getBoundingClientRect();
  expect(top).toBeGreaterThan(0);
  expect(bottom).toBeLessThan(innerHeight);
  page.remove();
});

it('leads into a group to the field that has the fault', () => {
  document.body.insertAdjacentHTML('beforeend', '<fieldset><input id="from" /><input id="to" error /></fieldset>');
  const group = document.querySelector('fieldset')!;
  leadTo(group);
  expect(document.activeElement?.id).toBe('to');
  group.remove();
});
