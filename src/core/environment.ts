import { isDevMode } from '@angular/core';

/** Written in by the build of the phone app, whose pages do not come from the deployment. */
declare const PHONE_ORIGIN: string | undefined;

/** Application and backend share one address, under whichever of its names the page was opened. */
const origin = typeof PHONE_ORIGIN === 'undefined' ? location.origin : PHONE_ORIGIN;

/** The settings of this deployment. Another one replaces this record; nothing else names an address. */
export const environment = {
  production: !isDevMode(),
  /** Chooses the country list: "prod" and "orvanta-prod" have lists of their own. */
  envName: 'dev',
  remoteFeature: true,

  /** What the path of every backend call follows. */
  apiBaseUrl: origin,
  /** The public address of the application. */
  siteURL: origin,

  /**
   * Whether the services answer a call that is repeated with the same `idempotency-key` as they did the first time. Only
   * then it is sent: gateways refuse headers that they do not know.
   */
  knowsRepeatedCalls: true as boolean,

  /** The identity provider's client, and the tenant that ends the sign-in which several applications share. */
  auth0Client: {
    domain: `${origin}/outside/identity`,
    clientId: 'orvanta-web',
    redirect_uri: `${origin}/callback`,
  },
  auth0MainTenant: `${origin}/outside/main-tenant`,
  /** Claims of its identity token: the person's global id, and "2" after a stronger sign-in. */
  QUDClaim: 'https://identity.orvanta.example/qud',
  AuthenticationType: 'https://identity.orvanta.example/aal',

  map: {
    /** Below `apiBaseUrl`. */
    authTokenURL: '/maps/token',
    /** Names the account whose maps are drawn. Without one the backend's plain map is. */
    clientId: '',
    searchURL: `${origin}/outside/maps`,
  },

  /** Fleet equipment, below `apiBaseUrl`, its pictures, and the bookings of remote scanning. */
  tesselFuncURL: '/fleet',
  tesselAPIBaseURL: `${origin}/outside/quoral`,
  fleetImageBaseURL: `${origin}/outside/fleet-images`,

  /** The line of small print below the sign-in pages. */
  legalNotice: `© ${new Date().getFullYear()} Valdren. All rights reserved.`,
  valdrenOnlineServicesURL: `${origin}/outside/pages/online-services`,
  TermsOfUseLink: `${origin}/outside/pages/terms-of-use`,
  PrivacyPolicyLink: `${origin}/outside/pages/valdren-website-privacy-policy`,
  DigitalServicesActLink: `${origin}/outside/pages/corporate/digital-services-act`,
  HelpEmail: 'support@orvanta.example',

  /** Without these settings the application sends no telemetry. */
  appInsights: {
    instrumentationKey: '00000000-0000-0000-0000-000000000000',
    endpointUrl: `${origin}/outside/telemetry`,
  } as { instrumentationKey: string; endpointUrl?: string } | undefined,
  /** Without these settings push messages come from the backend itself. The last is the key pair of web push. */
  firebase: undefined as { projectId: string; apiKey: string; appId: string; vapidKey: string } | undefined,
  /** The script of the in-app guidance; none when empty. */
  whatfixURL: '',
};
