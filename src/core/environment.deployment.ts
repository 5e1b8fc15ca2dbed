import { isDevMode } from '@angular/core';
import type { Environment } from './environment-type.ts';

/** Where browsers open the application. */
const application = 'https://orvanta.localhost';
/** Where the REST services answer. */
const services = 'http://localhost:4200';

/**
 * The settings of the deployment. As they stand, it can be tried on one machine: whatever lies below `/outside` is a
 * stand-in of the local backend.
 */
export const environment: Environment = {
  production: !isDevMode(),
  envName: 'dev',
  remoteFeature: true,
  apiBaseUrl: services,
  siteURL: application,
  knowsRepeatedCalls: false,
  auth0Client: {
    domain: `${services}/outside/identity`,
    clientId: 'orvanta-web',
    redirect_uri: `${application}/callback`,
  },
  auth0MainTenant: `${services}/outside/main-tenant`,
  QUDClaim: 'https://identity.orvanta.example/qud',
  AuthenticationType: 'https://identity.orvanta.example/aal',
  map: {
    authTokenURL: '/maps/token',
    clientId: '',
    searchURL: `${services}/outside/maps`,
  },
  tesselFuncURL: '/fleet',
  tesselAPIBaseURL: `${services}/outside/quoral`,
  fleetImageBaseURL: `${services}/outside/fleet-images`,
  legalNotice: `© ${new Date().getFullYear()} Valdren. All rights reserved.`,
  valdrenOnlineServicesURL: `${services}/outside/pages/online-services`,
  TermsOfUseLink: `${services}/outside/pages/terms-of-use`,
  PrivacyPolicyLink: `${services}/outside/pages/valdren-website-privacy-policy`,
  DigitalServicesActLink: `${services}/outside/pages/corporate/digital-services-act`,
  HelpEmail: 'support@orvanta.example',
  appInsights: {
    instrumentationKey: '00000000-0000-0000-0000-000000000000',
    endpointUrl: `${services}/outside/telemetry`,
  },
  firebase: undefined,
  whatfixURL: '',
};
