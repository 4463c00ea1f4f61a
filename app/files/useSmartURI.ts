/*
 * Resolves a reference in an effect and keeps the outcome in a state marked with the file's key.
 * The returned address and flags are derived from that state on each render. With caching, the
 * server's address is already given out while the copy is being downloaded, and the copy's address
 * then takes its place. A new `uri`, `fileId` or `reload` starts another run and silences the one
 * before.
 */
import { useCallback, useEffect, useEffectEvent, useState } from "react";
import type { UriResolverDetails } from "../components/image/ResolvedImage";
import { logGeneral } from "../core/logging";
import {
  type ResolvedURIs,
  cacheFileLocally,
  getFileDataByFileId,
  getFileDataByURI,
  smartResolveURIs,
} from "./fileReference";

interface FileReference {
  readonly uri?: string | null;
  readonly fileId?: string | null;
  /** Keeps a copy on the device. */
  readonly cacheEnabled?: boolean;
}

interface State extends ResolvedURIs {
  /** Names the file to which this state belongs. */
  readonly key: string;
  readonly step: "looking" | "downloading" | "done" | "failed";
  readonly wasCached: boolean;
}

const start = (key: string): State => ({
  key,
  localURI: null,
  remoteURI: null,
  step: "looking",
  wasCached: false,
});

/** The address of a company file: that of its copy on the device, or of the server. */
export const useSmartURI = ({
  uri,
  fileId,
  cacheEnabled = false,
}: FileReference): { readonly uri: string | null; readonly uriResolverDetails: UriResolverDetails } => {
  const key = `${fileId} ${uri}`;
  const [held, setHeld] = useState(() => start(key));
  // A state that belongs to another file is dropped, so that its address is never shown.
  const state = held.key === key ? held : start(key);
  // The number itself is not used. It stands among the effect's dependencies, so raising it starts
  // a new run.
  const [tries, setTries] = useState(0);
  const reload = useCallback(() => setTries((count) => count + 1), []);

  // An effect event reads the latest `cacheEnabled` without being a dependency, so a change of
  // that flag alone starts no new run.
  const resolve = useEffectEvent(async (update: (changes: Partial<State>) => void) => {
    try {
      update({ step: "looking" });
      const file = fileId ? await getFileDataByFileId(fileId) : await getFileDataByURI(uri ?? "");
      const found = await smartResolveURIs(uri, file);
      update(found);
      // A copy that was found comes with a null `remoteURI`, so there is nothing to download.
      if (!cacheEnabled || !found.remoteURI) return update({ step: "done", wasCached: false });
      update({ step: "downloading" });
      const localURI = await cacheFileLocally(found.remoteURI, file);
      // Without a usable file name or location `localURI` is null, and the server's address stays
      // in use.
      update({ step: "done", localURI, wasCached: localURI !== null });
    } catch (error) {
      logGeneral.error("FILE_NOT_RESOLVED", error);
      // Addresses found before the failure are kept: after a failed download, `error` is true and
      // the server's address is still returned.
      update({ step: "failed" });
    }
  });
  useEffect(() => {
    if (!uri && !fileId) return;
    let isCurrent = true;
    void resolve(
      (changes) =>
        isCurrent && setHeld((current) => ({ ...(current.key === key ? current : start(key)), ...changes })),
    );
    // This doesn't stop a running download, it only drops its later updates.
    return () => {
      isCurrent = false;
    };
  }, [uri, fileId, key, tries]);

  const address = state.localURI ?? state.remoteURI;
  return {
    uri: address,
    uriResolverDetails: {
      usingLocalURI: state.localURI !== null,
      wasCached: state.wasCached,
      loading: Boolean(uri || fileId) && state.step === "looking" && address === null,
      downloading: state.step === "downloading",
      error: state.step === "failed",
      missing: state.step === "done" && address === null,
      reload,
    },
  };
};
