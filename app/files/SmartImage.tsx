import { type ImageInBoxProps, ResolvedImage } from "../components/image/ResolvedImage";
import { useSmartURI } from "./useSmartURI";

interface SmartImageProps extends ImageInBoxProps {
  readonly fileId?: string | null;
  /** Keeps a copy on the device. */
  readonly cacheEnabled?: boolean;
}

/** Shows an image by the file's id, its path or its address. */
export const SmartImage = ({ uri, fileId, cacheEnabled, ...rest }: SmartImageProps) => (
  <ResolvedImage {...rest} {...useSmartURI({ uri, fileId, cacheEnabled })} />
);
