import { HttpClient } from '@angular/common/http';
import { DOCUMENT, inject, Injectable } from '@angular/core';
import type * as Atlas from 'azure-maps-control';
import type { FeatureCollection, Point as PointGeometry } from 'geojson';
import { catchError, firstValueFrom, of } from 'rxjs';
import { environment } from '../../core/environment';
import { MapService, type Point } from '../map-service';
import { DrawnMap } from './drawn-map';
import { plainStyle, squares } from './plain-style';

interface MapStart {
  center?: Point;
  zoom: number;
}

type PlainMap = FeatureCollection<PointGeometry, { kind: string; name?: string }>;

const nothing: PlainMap = { type: 'FeatureCollection', features: [] };

/** Draws maps. Their control is large, so it is loaded with the first of them. */
@Injectable({ providedIn: 'root' })
export class MapViews {
  private readonly document = inject(DOCUMENT);
  private readonly http = inject(HttpClient);
  private readonly service = inject(MapService);
  private control: Promise<typeof Atlas> | undefined;

  async open(element: HTMLElement, { center, zoom }: MapStart): Promise<DrawnMap> {
    const { clientId, searchURL } = environment.map;
    const plain = clientId
      ? undefined
      : firstValueFrom(this.http.get<PlainMap>(`${searchURL}/plain.json`).pipe(catchError(() => of(nothing))));
    const atlas = await (this.control ??= this.load());
    const outlines = await plain;
    const map = await new Promise<Atlas.Map>((resolve, reject) => {
      const getToken = (hand: (token: string) => void, refuse: (error: unknown) => void) =>
        this.service.getAuthToken().subscribe({
          next: hand,
          error: (error: unknown) => {
            refuse(error);
            // Without its first token the map would never get ready, and never say so.
            reject(error);
          },
        });
      const created = new atlas.Map(element, {
        language: 'en-US',
        zoom,
        ...(center && { center: [center.longitude, center.latitude] }),
        ...(outlines && plainStyle(outlines)),
        authOptions: { authType: atlas.AuthenticationType.anonymous, clientId: clientId || 'plain', getToken },
        disableTelemetry: true,
        enableAccessibilityLocationFallback: false,
        showFeedbackLink: false,
      });
      created.events.addOnce('ready', () => resolve(created));
    });
    map.controls.add([new atlas.control.ZoomControl(), new atlas.control.CompassControl()], {
      position: atlas.ControlPosition.TopRight,
    });
    const drawn = new DrawnMap(atlas, map);
    if (outlines) await map.imageSprite.add('squares', squares());
    for (const { geometry, properties } of outlines?.features ?? []) {
      if (properties.name) drawn.addName(properties.name, geometry.coordinates as [number, number]);
    }
    // From afar they would lie on top of one another.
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
      // Its fonts lie elsewhere and only serve legends that no map here shows. The server of `npm run dev` gives no text.
      sheet.textContent = (styles as string | undefined)?.replace(/@font-face\s*\{[^}]*\}/g, '') ?? '';
      this.document.head.prepend(sheet);
      return control;
    } catch (error) {
      // The next map tries again.
      this.control = undefined;
      throw error;
    }
  }
}
