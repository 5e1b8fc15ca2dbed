import { isDevMode } from '@angular/core';
import type { Environment } from './environment-type.ts';

/** Written in by the build of the phone app, whose pages do not come from the deployment. */
declare const PHONE_ORIGIN: string | undefined;

/** Application and backend share one address, under whichever of its names the page was opened. */
const origin = typeof PHONE_ORIGIN === 'undefined' ? location.origin : PHONE_ORIGIN;

/** The settings with which the application runs on the local backend. A deployment has a record of its own. */
export const environment: Environment = {
  production: !isDevMode(),
  envName: 'dev',
  remoteFeature: true,
  apiBaseUrl: origin,
  siteURL: origin,
  knowsRepeatedCalls: true,
  auth0Client: {
    domain: `${origin}/outside/identity`,
    clientId: 'orvanta-web',
    redirect_uri: `${origin}/callback`,
  },
  auth0MainTenant: `${origin}/outside/main-tenant`,
  QUDClaim: 'https://identity.orvanta.example/qud',
  AuthenticationType: 'https://identity.orvanta.example/aal',
  map: {
    authTokenURL: '/maps/token',
    clientId: '',
    searchURL: `${origin}/outside/maps`,
  },
  tesselFuncURL: '/fleet',
  tesselAPIBaseURL: `${origin}/outside/quoral`,
  fleetImageBaseURL: `${origin}/outside/fleet-images`,
  legalNotice: `© ${new Date().getFullYear()} Valdren. All rights reserved.`,
  valdrenOnlineServicesURL: `${origin}/outside/pages/online-services`,
  TermsOfUseLink: `${origin}/outside/pages/terms-of-use`,
  PrivacyPolicyLink: `${origin}/outside/pages/valdren-website-privacy-policy`,
  DigitalServicesActLink: `${origin}/outside/pages/corporate/digital-services-act`,
  HelpEmail: 'support@orvanta.example',
  appInsights: {
    instrumentationKey: '00000000-0000-0000-0000-000000000000',
    endpointUrl: `${origin}/outside/telemetry`,
  },
  firebase: undefined,
  whatfixURL: '',
};
