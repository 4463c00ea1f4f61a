import {
  domain as defaultDomain,
  graphQLApiDomain,
  graphQLApiPath,
  graphQLAuthDomain,
  graphQLDeviceAuth,
  graphQLUserAuth,
  localAuthPort,
  localGraphQLPort,
  localSocketSyncPort,
  refreshToken,
  regionDomain,
  socketSyncDomain,
  stageAuthDomain,
  stageDomain,
  stageGraphQLApiDomain,
  stageSocketSyncDomain,
  userGrants,
} from "../core/constants";

// The addresses of a server's services, by its domain.

/** On a developer's server each service has its own port, whatever port was typed with the domain. */
const withPort = (domain: string, port: number | string) => `${domain.replace(/(:\d+)?\/*$/, "")}:${port}`;

const authUrl = (path: string) => (domain: string) => {
  if (domain === graphQLAuthDomain || domain === regionDomain) return domain + path;
  if (domain === stageDomain) return stageAuthDomain + path;
  return withPort(domain, localAuthPort) + path;
};

export const getGrantsUrl = authUrl(userGrants);
export const getPersonalAuthUrl = authUrl(graphQLUserAuth);
export const getAuthUrl = authUrl(graphQLDeviceAuth);
export const getRefreshTokenUrl = authUrl(refreshToken);

export const getGraphQLApiUrl = (domain: string): string => {
  if (domain === graphQLApiDomain || domain === regionDomain) return domain + graphQLApiPath;
  if (domain === stageDomain) return stageGraphQLApiDomain + graphQLApiPath;
  return withPort(domain, localGraphQLPort) + graphQLApiPath;
};

/** `domain` is the location's custom domain, or null. */
export const getSocketSyncUrl = (domain: string | null): string => {
  if (domain === null || domain === defaultDomain) return socketSyncDomain;
  if (domain === stageDomain) return stageSocketSyncDomain;
  return `ws://localhost:${localSocketSyncPort}`;
};
