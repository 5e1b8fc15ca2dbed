import { HttpClient } from '@angular/common/http';
import { DOCUMENT, inject, Injectable } from '@angular/core';
import type * as Atlas from 'azure-maps-control';
import type { FeatureCollection, Point as PointGeometry } from 'geojson';
import { catchError, filter, firstValueFrom, interval, map, of, skip } from 'rxjs';
import { environment } from '../../core/environment';
import { MapService, type Point } from '../map-service';
import { DrawnMap, type ShownMap } from './drawn-map';
import { letPageScroll } from './page-scroll';
import { plainStyle, squares } from './plain-style';
import { UndrawnMap } from './undrawn-map';

interface MapStart {
  center?: Point;
  zoom: number;
}

type PlainMap = FeatureCollection<PointGeometry, { kind: string; name?: string }>;

const nothing: PlainMap = { type: 'FeatureCollection', features: [] };

/** The middle of a whole world in which low windows, too, show most places where people live. */
const inhabited = [0, 20];

/** How many seconds a map may take. Some browsers never finish one, and say nothing either. */
const patience = 30;

/** Draws maps. The map control is large, so it loads with the first map. */
@Injectable({ providedIn: 'root' })
export class MapViews {
  private readonly document = inject(DOCUMENT);
  private readonly http = inject(HttpClient);
  private readonly service = inject(MapService);
  private control: Promise<typeof Atlas> | undefined;

  /** Opens a map. Where none can be drawn, or not in time, it can only be searched. */
  async open(element: HTMLElement, start: MapStart): Promise<ShownMap> {
    const drawing = this.draw(element, start);
    // Hidden pages are not drawn, so their time does not count.
    const seen = interval(1000).pipe(filter(() => !this.document.hidden));
    const late = firstValueFrom(
      seen.pipe(
        skip(patience - 1),
        map(() => undefined),
      ),
    );
    const drawn = await Promise.race([drawing, late]);
    if (drawn) return drawn;
    drawing.then((tooLate) => tooLate?.remove(), console.error);
    return new UndrawnMap(start.center ?? { latitude: 0, longitude: 0 }, this.service.getAuthToken());
  }

  private async draw(element: HTMLElement, { center, zoom }: MapStart): Promise<ShownMap | undefined> {
    const { clientId, searchURL } = environment.map;
    const plain = clientId
      ? undefined
      : firstValueFrom(this.http.get<PlainMap>(`${searchURL}/plain.json`).pipe(catchError(() => of(nothing))));
    const atlas = await (this.control ??= this.load());
    if (!atlas.isSupported()) return undefined;
    const outlines = await plain;
    const map = await new Promise<Atlas.Map>((resolve, reject) => {
      let isReady = false;
      const getToken = (hand: (token: string) => void, refuse: (error: unknown) => void) =>
        this.service.getAuthToken().subscribe({
          next: hand,
          error: (error: unknown) => {
            refuse(error);
            if (isReady) return;
            // Without its first token the map never gets ready, and does not say so either.
            created.dispose();
            reject(error);
          },
        });
      const created = new atlas.Map(element, {
        language: 'en-US',
        zoom,
        center: center ? [center.longitude, center.latitude] : inhabited,
        ...(outlines && plainStyle(outlines)),
        authOptions: { authType: atlas.AuthenticationType.anonymous, clientId: clientId || 'plain', getToken },
        disableTelemetry: true,
        enableAccessibilityLocationFallback: false,
        showFeedbackLink: false,
      });
      created.events.addOnce('ready', () => {
        isReady = true;
        resolve(created);
      });
    });
    letPageScroll(element);
    map.controls.add([new atlas.control.ZoomControl(), new atlas.control.CompassControl()], {
      position: atlas.ControlPosition.TopRight,
    });
    const drawn = new DrawnMap(atlas, map, this.service.getAuthToken());
    if (outlines) await map.imageSprite.add('squares', squares());
    for (const { geometry, properties } of outlines?.features ?? []) {
      if (properties.name) drawn.addName(properties.name, geometry.coordinates as [number, number]);
    }
    // Hide the names when zoomed out, because they would overlap.
    const showNames = () => element.classList.toggle('map-far', (map.getCamera().zoom ?? 0) < 4);
    map.events.add('zoomend', showNames);
    showNames();
    return drawn;
  }

  private async load(): Promise<typeof Atlas> {
    try {
      const [control, { default: styles }] = await Promise.all([
        import('azure-maps-control'),
        // @ts-expect-error -- a style sheet has no types
        import('azure-maps-control/dist/atlas.min.css', { with: { loader: 'text' } }),
      ]);
      const sheet = this.document.createElement('style');
      // Remove its fonts: they come from another server, and only legends use them, which our maps do not have. Under
      // `npm run dev` there is no text.
      sheet.textContent = (styles as string | undefined)?.replace(/@font-face\s*\{[^}]*\}/g, '') ?? '';
      this.document.head.prepend(sheet);
      return control;
    } catch (error) {
      // The next map tries to load it again.
      this.control = undefined;
      throw error;
    }
  }
}
