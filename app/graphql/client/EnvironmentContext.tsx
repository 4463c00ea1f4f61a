import { createContext, type ReactNode } from "react";
import { RelayEnvironmentProvider } from "react-relay";
import { type Environments, environments } from "./environments";

export const EnvironmentContext = createContext(environments);

/** Stands once at the root. Relay's provider takes one environment: the device's own. */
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
