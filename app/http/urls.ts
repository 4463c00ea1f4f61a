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

// From a server's domain to the addresses of its services.

/** A developer's server has one port for each service, whatever port was typed with its domain. */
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

/** `domain` is the location's custom domain; null when it has none. */
export const getSocketSyncUrl = (domain: string | null): string => {
  if (domain === null || domain === defaultDomain) return socketSyncDomain;
  if (domain === stageDomain) return stageSocketSyncDomain;
  return `ws://localhost:${localSocketSyncPort}`;
};
