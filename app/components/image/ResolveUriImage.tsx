import { Image, type ImageProps } from "react-native";
import { useFileAddress } from "../useFileAddress";

export interface ResolveUriImageProps extends Omit<ImageProps, "source" | "src" | "onError"> {
  /** A server's address, or a path on the device, with "file://" before it or not. */
  readonly uri?: string | null;
  readonly onError?: (error: unknown) => void;
}

/** An image by its path or address. */
export const ResolveUriImage = ({ uri, onError, ...rest }: ResolveUriImageProps) => {
  const source = useFileAddress(uri, (error) => onError?.(error));
  return <Image {...rest} source={source ? { uri: source } : undefined} onError={onError} />;
};
