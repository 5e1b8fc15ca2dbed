declare module 'fontkit' {
  export function openSync(file: string): { glyphForCodePoint(code: number): { path: { toSVG(): string } } };
}
declare module 'svg2ttf' {
  export default function svg2ttf(svg: string, options: { ts: number }): Uint8Array;
}
declare module 'ttf2woff' {
  export default function ttf2woff(font: Uint8Array): Uint8Array;
}
