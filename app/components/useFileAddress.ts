import { useEffect, useEffectEvent, useState } from "react";
import { files } from "../platform/files";

const isFile = (uri: string): boolean => !/^(https?|data|blob):/.test(uri);

/**
 * An address from which a control can load a picture, film or document. The application's own files get a temporary
 * one, which is valid as long as the control shows them.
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
      // Forgets the address that is no longer valid, since a hidden screen may be shown again.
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
