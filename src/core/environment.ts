/** The settings of this deployment. */
export const environment = {
  /** What the path of every backend call follows; the page and the backend share one address. */
  apiBaseUrl: location.origin,
};
