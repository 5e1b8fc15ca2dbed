import { html } from 'lit';
import { draw } from '../../foundation/testing';
import './vx-value-indicator';

describe('vx-value-indicator', () => {
  it.each([
    [html`<vx-value-indicator value="0"></vx-value-indicator>`, ['0']],
    [
      html`<vx-value-indicator value="" unit="km" icon="time" label="Mileage"></vx-value-indicator>`,
      ['time', 'km', 'Mileage'],
    ],
    [html`<vx-value-indicator value="12" status="success"></vx-value-indicator>`, ['12', 'success']],
  ])('shows what it is given (%#)', async (template, expected) => {
    const { shadowRoot } = await draw(template);
    const parts = [...shadowRoot!.querySelectorAll('vx-icon, vx-text')];
    expect(parts.map((part) => part.getAttribute('icon') ?? part.textContent)).toEqual(expected);
  });

  it('has the sizes of its scale', async () => {
    const place = await draw(html`
      <div vx-scale="xl">
        <vx-value-indicator size="s" value="12" icon="time" status="success"></vx-value-indicator>
      </div>
    `);
    const indicator = place.querySelector('vx-value-indicator')!;
    await indicator.updateComplete;
    const heights = [...indicator.shadowRoot!.querySelectorAll<HTMLElement>('.row > *')].map(
      ({ offsetHeight }) => offsetHeight,
    );
    expect(heights).toEqual([48, 48, 40]);
  });
});
