import { createContext, type ReactNode } from "react";
import { RelayEnvironmentProvider } from "react-relay";
import type { IEnvironment } from "relay-runtime";
import { localEnvironment, onlineEnvironment } from "./environments";

interface Environments {
  readonly local: IEnvironment;
  readonly online: IEnvironment;
}

const environments: Environments = { local: localEnvironment, online: onlineEnvironment };

export const EnvironmentContext = createContext(environments);

/** Stands once at the root. Relay's provider takes one environment, and both have the same record store. */
export const EnvironmentProvider = ({
  environment = environments,
  children,
}: {
  readonly environment?: Environments;
  readonly children: ReactNode;
}) => (
  <EnvironmentContext value={environment}>
    <RelayEnvironmentProvider environment={environment.local}>{children}</RelayEnvironmentProvider>
  </EnvironmentContext>
);
