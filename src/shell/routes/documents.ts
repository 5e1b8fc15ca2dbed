import type { Route } from '@angular/router';

/** The user manual that the route names in `helpFilePath`. */
export const helpDocument = {
  loadComponent: () => import('../documents/help-document').then((m) => m.HelpDocumentComponent),
} satisfies Route;

/** A legal document, chosen by the id in the address. */
export const documentLoader = {
  loadComponent: () => import('../documents/common-document-loader').then((m) => m.CommonDocumentLoaderComponent),
} satisfies Route;
