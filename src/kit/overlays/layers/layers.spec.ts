import { css, html, LitElement } from 'lit';
import { userEvent } from 'vitest/browser';
import { LayerController, leaveLastLayer } from './layer-controller';
import { enterTopLayer, leaveTopLayer } from './top-layer';

class TestLayer extends LitElement {
  static override properties = { visible: { type: Boolean, reflect: true } };
  static override styles = css`
    :host {
      display: block;
      position: fixed;
      inset: 0 auto auto 0;
      width: 100px;
      height: 100px;
      visibility: hidden;
    }
    :host([visible]) {
      visibility: visible;
    }
  `;
  declare visible: boolean;
  readonly clicks: Event[] = [];
  readonly layer = new LayerController(this, {
    isOpen: () => this.visible,
    onEscape: () => (this.visible = false),
    onClickOutside: (event) => this.clicks.push(event),
    takesFocus: () => true,
  });

  override render() {
    return html`<slot></slot>`;
  }
}
customElements.define('test-layer', TestLayer);

function draw(markup: string): TestLayer[] {
  document.body.innerHTML = markup;
  return [...document.body.querySelectorAll<TestLayer>('test-layer')];
}

async function show(...layers: TestLayer[]): Promise<void> {
  for (const layer of layers) {
    layer.visible = true;
    await layer.updateComplete;
  }
}

const onTop = () => document.elementFromPoint(50, 50)?.id;
const visible = (layers: TestLayer[]) => layers.filter((layer) => layer.visible).map(({ id }) => id);

afterEach(() => void (document.body.innerHTML = ''));

describe('layers', () => {
  it('are drawn by stacking number, then by turn, and always above the layer they lie in', async () => {
    const [low, high, inner, last] = draw(`
      <test-layer id="low" tabindex="0" style="z-index: 5"></test-layer>
      <test-layer id="high" tabindex="0" style="z-index: 6"><test-layer id="inner" style="z-index: 1"></test-layer></test-layer>
      <test-layer id="last" tabindex="0" style="z-index: 5"></test-layer>
    `) as [TestLayer, TestLayer, TestLayer, TestLayer];
    await show(high);
    await show(low);
    expect(onTop()).toBe('high');
    await show(inner, last);
    expect(onTop()).toBe('inner');
    inner.visible = high.visible = false;
    await high.updateComplete;
    expect(onTop()).toBe('last');
  });

  it('are neither moved nor clipped by what they lie in', async () => {
    const [layer] = draw(`
      <div style="transform: translate(300px, 300px); overflow: hidden; width: 10px; height: 10px">
        <test-layer id="free"></test-layer>
      </div>
      <div id="page" style="position: fixed; inset: 0; z-index: 99999"></div>
    `) as [TestLayer];
    await show(layer);
    expect(onTop()).toBe('free');
    layer.parentElement?.nextElementSibling?.after(layer);
    await layer.updateComplete;
    expect(onTop()).toBe('free');
    layer.visible = false;
    await layer.updateComplete;
    expect(onTop()).toBe('page');
  });

  it('keep the focus while another one slides in below', async () => {
    const [notice] = draw(
      '<test-layer id="notice" style="z-index: 9"><button>Close</button></test-layer><p id="low"></p>',
    );
    const below = document.getElementById('low')!;
    await show(notice!);
    notice!.querySelector('button')!.focus();
    enterTopLayer(below);
    expect(document.activeElement?.textContent).toBe('Close');
    expect(onTop()).toBe('notice');
    leaveTopLayer(below);
  });

  it('close one by one on Escape and give the focus back', async () => {
    const layers = draw(`
      <button id="opener">Open</button>
      <test-layer id="first" tabindex="0"><button id="next">Next</button></test-layer>
      <test-layer id="second" tabindex="0"></test-layer>
    `);
    document.getElementById('opener')!.focus();
    await show(layers[0]!);
    expect(document.activeElement?.id).toBe('first');
    document.getElementById('next')!.focus();
    await show(layers[1]!);
    await userEvent.keyboard('{Escape}');
    expect(visible(layers)).toEqual(['first']);
    await vi.waitFor(() => expect(document.activeElement?.id).toBe('next'));
    await userEvent.keyboard('{Escape}');
    expect(visible(layers)).toEqual([]);
    await vi.waitFor(() => expect(document.activeElement?.id).toBe('opener'));

    // An entry of a menu opens a dialog, and the menu is gone when that closes.
    await show(layers[0]!);
    document.getElementById('next')!.focus();
    await show(layers[1]!);
    layers[0]!.visible = false;
    await layers[0]!.updateComplete;
    await userEvent.keyboard('{Escape}');
    await vi.waitFor(() => expect(document.activeElement?.id).toBe('opener'));
  });

  it('pass over one that lies in a hidden part of the page, for Escape and the way back', async () => {
    const layers = draw('<test-layer id="seen"></test-layer><div><test-layer id="hidden"></test-layer></div>');
    await show(...layers);
    layers[1]!.parentElement!.style.display = 'none';
    await userEvent.keyboard('{Escape}');
    expect(visible(layers)).toEqual(['hidden']);
    expect(leaveLastLayer()).toBe(false);
  });

  it('leave alone the next one when the last closed itself as Escape went down', async () => {
    const layers = draw(
      '<test-layer id="first" tabindex="0"></test-layer><test-layer id="second" tabindex="0"></test-layer>',
    );
    await show(...layers);
    layers[1]!.addEventListener('keydown', () => (layers[1]!.visible = false));
    await userEvent.keyboard('{Escape}');
    expect(visible(layers)).toEqual(['first']);
  });

  it('hear a click outside only while they are the last one', async () => {
    const layers = draw('<test-layer id="first"></test-layer><test-layer id="second"></test-layer><p>Page</p>');
    await show(...layers);
    document.querySelector('p')!.click();
    layers[1]!.click();
    expect(layers.map(({ clicks }) => clicks.length)).toEqual([0, 1]);
  });
});
