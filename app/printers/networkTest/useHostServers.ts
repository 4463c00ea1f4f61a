/*
 * Makes this device the host for as long as a component uses useHostServers. The address found by
 * useOwnAddress drives everything: a new one closes the servers at the old address and opens both
 * ports at the new one, and null closes them. Failures are logged and reach the caller as
 * hasFailed.
 */
import { useEffect, useState } from "react";
import { onError } from "../../core/logging";
import { network } from "../../platform/network";
import { createTCPServer, createUDPServer } from "./hostServers";

/** This device's address, or null while it has none. Read again when the network changes. */
const useOwnAddress = (): string | null => {
  const [address, setAddress] = useState<string | null>(null);
  useEffect(() => {
    let isThere = true;
    // An answer may come after the screen has gone and is then dropped.
    const take = (found: string | null) => isThere && setAddress(found);
    const stop = network.subscribe(
      () =>
        void network.ipAddress().then(take, (error: unknown) => {
          onError("NO_ADDRESS_FOR_NETWORK_TEST", error);
          take(null);
        }),
    );
    return () => {
      isThere = false;
      stop();
    };
  }, []);
  return address;
};

/** Answers the other device for as long as the screen is there. */
export const useHostServers = (): { readonly ipAddress: string | null; readonly hasFailed: boolean } => {
  const ipAddress = useOwnAddress();
  const [failedAt, setFailedAt] = useState<string | null>(null);
  useEffect(() => {
    if (ipAddress === null) return undefined;
    const servers = [createTCPServer(ipAddress), createUDPServer(ipAddress)];
    for (const server of servers)
      server.catch((error: unknown) => {
        onError("NETWORK_TEST_PORT_NOT_OPENED", error);
        setFailedAt(ipAddress);
      });
    // The clean-up may run before a port is open, so closing waits for the opening. A failed
    // opening was reported above and leaves nothing to close, but this second chain needs a
    // handler too, or the rejection would go unhandled.
    return () => {
      for (const server of servers)
        server.then(
          (close) => close(),
          () => undefined,
        );
    };
  }, [ipAddress]);
  // Both values are null at the beginning, and without the first check that would count as a
  // failure.
  return { ipAddress, hasFailed: ipAddress !== null && failedAt === ipAddress };
};
