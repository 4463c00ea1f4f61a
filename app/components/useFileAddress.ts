import { useEffect, useEffectEvent, useState } from "react";
import { files } from "../platform/files";

const isFile = (uri: string): boolean => !/^(https?|data|blob):/.test(uri);

/**
 * What the control of a picture, film or document can load. Files of the application need an address of their own, which
 * lives as long as the control shows them.
 */
export const useFileAddress = (
  uri: string | null | undefined,
  onError: (error: unknown) => void,
): string | undefined => {
  const [opened, setOpened] = useState<{ readonly uri: string; readonly address: string } | null>(null);
  const fail = useEffectEvent(onError);
  useEffect(() => {
    if (!uri || !isFile(uri)) return;
    let isWanted = true;
    let address: string | undefined;
    const release = () => {
      if (address === undefined) return;
      files.releaseAddress(address);
      // A screen that rests, or a file that is shown again, would load what is no longer there.
      setOpened(null);
    };
    files.address(uri.replace(/^file:\/\//, "")).then(
      (found) => {
        address = found;
        if (isWanted) setOpened({ uri, address });
        else release();
      },
      (error: unknown) => isWanted && fail(error),
    );
    return () => {
      isWanted = false;
      release();
    };
  }, [uri]);
  if (!uri) return undefined;
  if (!isFile(uri)) return uri;
  return opened?.uri === uri ? opened.address : undefined;
};
