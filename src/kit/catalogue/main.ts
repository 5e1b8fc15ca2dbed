import { html, nothing, render } from 'lit';
import * as entries from './entries';

const scales = ['s', 'm', 'l', 'xl'] as const;

/** All elements, or after "#" in the address one of them: "#button". */
function draw(): void {
  const chosen = window.location.hash.slice(1);
  render(
    html`
      <nav>
        <h1>Orvanta kit</h1>
        <a href="#">All</a>
        ${Object.values(entries).map(({ name }) => html`<a href="#${name}">${name}</a>`)}
      </nav>
      <main>
        ${Object.values(entries).map((entry) =>
          chosen && chosen !== entry.name
            ? nothing
            : html`
                <h2>${entry.name}</h2>
                <div class="scales">
                  ${scales.map(
                    (scale) =>
                      html`<section vx-scale=${scale} aria-label="${entry.name}, scale ${scale}">
                        ${entry.draw()}
                      </section>`,
                  )}
                </div>
              `,
        )}
      </main>
    `,
    document.body,
  );
}

window.addEventListener('hashchange', draw);
draw();
