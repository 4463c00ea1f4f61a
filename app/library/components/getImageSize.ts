/*
 * Measures a picture, after turning a local path into an address that `Image.getSize` can load.
 */
import { Image } from "react-native";
import { checkIsRemoteURI } from "../../files/fileReference";
import { files } from "../../platform/files";

/** Null if the file can't be read as an image. */
export const getImageSize = async (
  uri: string,
): Promise<{ readonly width: number; readonly height: number } | null> => {
  const isRemote = checkIsRemoteURI(uri);
  const address = isRemote ? uri : await files.address(uri);
  try {
    // The `await` is needed: without it a rejection would pass by the `catch`, and the address
    // would be released before the picture is measured.
    return await Image.getSize(address);
  } catch {
    return null;
  } finally {
    if (!isRemote) files.releaseAddress(address);
  }
};
