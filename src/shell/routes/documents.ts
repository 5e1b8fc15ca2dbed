import type { Route } from '@angular/router';
import { later } from '../later-page';

/** The help book that the route names in `helpFilePath`. */
export const helpDocument = later satisfies Route;

/** A legal document, chosen by the id in the address. */
export const documentLoader = later satisfies Route;
