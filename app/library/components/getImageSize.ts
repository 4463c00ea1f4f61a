import { Image } from "react-native";
import { checkIsRemoteURI } from "../../files/fileReference";
import { files } from "../../platform/files";

/** Null where it cannot be read, as that of a film. */
export const getImageSize = async (
  uri: string,
): Promise<{ readonly width: number; readonly height: number } | null> => {
  const isRemote = checkIsRemoteURI(uri);
  const address = isRemote ? uri : await files.address(uri);
  try {
    return await Image.getSize(address);
  } catch {
    return null;
  } finally {
    if (!isRemote) files.releaseAddress(address);
  }
};
