import { type ReactNode, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { useAppTheme } from "../theme";
import { ResolveUriImage, type ResolveUriImageProps } from "./ResolveUriImage";
import { SmartImageStatusOverlay } from "./SmartImageStatusOverlay";

/** What is known of a file's address. */
export interface UriResolverDetails {
  readonly usingLocalURI: boolean;
  /** A copy was downloaded for this showing. */
  readonly wasCached: boolean;
  /** The address is still being looked for. */
  readonly loading: boolean;
  readonly downloading: boolean;
  /** The file could not be found out about or downloaded. */
  readonly error: boolean;
  /** Whoever has the file has not sent it yet. */
  readonly missing: boolean;
  readonly reload: () => void;
}

export interface ImageInBoxProps extends Omit<ResolveUriImageProps, "style" | "onError" | "onLoad"> {
  /** Drawn over the image in place of its status. */
  readonly overlay?: ReactNode;
  /** The style of the box that the image fills. */
  readonly style?: StyleProp<ViewStyle>;
}

interface ResolvedImageProps extends ImageInBoxProps {
  readonly uriResolverDetails?: Pick<UriResolverDetails, "reload"> & Partial<UriResolverDetails>;
}

/** An image whose address is known, or on its way. Says when it is downloading, and offers another try after a failure. */
export const ResolvedImage = ({ uri, uriResolverDetails, overlay, style, ...rest }: ResolvedImageProps) => {
  const { colors } = useAppTheme();
  const [hasFailed, setHasFailed] = useState(false);
  const [tries, setTries] = useState(0);

  const retry = () => {
    // The address may be the same, and an image that failed is not loaded again by itself.
    setTries(tries + 1);
    uriResolverDetails?.reload();
  };
  const getStatus = () => {
    if (uriResolverDetails?.downloading)
      return <SmartImageStatusOverlay loading iconName="arrow-down-bold" text={t("Downloading photo...")} />;
    if (uriResolverDetails?.missing)
      return (
        <SmartImageStatusOverlay
          iconName="cloud-upload"
          text={t("Not uploaded yet, tap to retry")}
          onPress={retry}
        />
      );
    if (!hasFailed && !uriResolverDetails?.error) return null;
    return (
      <SmartImageStatusOverlay
        iconName="alert-circle-outline"
        iconColor={colors.error}
        text={t("Error loading photo, tap to retry")}
        onPress={retry}
      />
    );
  };

  return (
    <View style={style}>
      <ResolveUriImage
        {...rest}
        key={tries}
        uri={uri}
        style={styles.image}
        onError={() => setHasFailed(true)}
        onLoad={() => setHasFailed(false)}
      />
      {overlay ?? getStatus()}
    </View>
  );
};

const styles = StyleSheet.create({ image: { flex: 1 } });
