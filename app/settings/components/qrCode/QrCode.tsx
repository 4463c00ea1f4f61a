/*
 * Full-size dialog that shows a token as a QR code and as text, and can print both. The parent
 * fetches the token; this code draws the picture from it and picks one of four views: offline,
 * loading, the code, or an error. Being offline goes before loading, and loading before an old
 * token, so an outdated code isn't displayed during a refresh.
 */
import { type ReactNode, useMemo } from "react";
import { Image, ScrollView, StyleSheet, View } from "react-native";
import {
  Button,
  EmptyState,
  Icon,
  IconButton,
  Loader,
  OfflineState,
  Text,
  useAppTheme,
  useDimensions,
} from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { openOrTell } from "../../../components/openOrTell";
import { SUPPORT_NUMBER } from "../../../core/application/support";
import { drawQrCode } from "../../../core/qrCode";
import { t } from "../../../core/translator";
import { getExpiryText, printQrCode } from "./printQrCode";

interface Props {
  readonly locationName: string;
  /**
   * Null when there is no token; if the device is online and not loading, the error view appears.
   */
  readonly token: string | null;
  readonly isOnline: boolean;
  readonly isLoading: boolean;
  /**
   * Called by the Refresh button, with a code on the screen as well as after an error.
   */
  readonly onRetry: () => void;
  readonly onClose: () => void;
}

/** Fills the screen, so that the camera finds no other code. */
export const QrCode = ({ locationName, token, isOnline, isLoading, onRetry, onClose }: Props) => {
  const { height } = useDimensions();
  // Drawn again only when the token changes, not on each render, such as when the screen is
  // turned.
  const picture = useMemo(() => (token === null ? null : drawQrCode(token)), [token]);
  // The null checks also narrow the types, so `picture` and `token` can be passed on as strings
  // below.
  const isShown = isOnline && !isLoading && token !== null && picture !== null;
  // A phone held sideways is too low for the code above fixed buttons, so there they scroll with it.
  const isLow = isShown && height < 600;
  // False when offline, so neither button is rendered then and the close icon in the header
  // remains. The same element goes either inside the scrolled code or below the body, depending on
  // `isLow`: a height of 375 with a code puts it inside, while the loader at that height keeps it
  // below.
  const buttons = isOnline && (
    <View style={styles.footer}>
      <Button outlined size="large" disabled={isLoading} onPress={onRetry}>
        {t("Refresh")}
      </Button>
      <Button size="large" onPress={onClose}>
        {t("Done")}
      </Button>
    </View>
  );
  return (
    <DialogBox size="full" accessibilityLabel={t("QR code")} close={onClose}>
      <View style={styles.header}>
        <IconButton iconName="close" accessibilityLabel={t("Close button")} onPress={onClose} />
        {isShown && (
          <IconButton
            iconName="printer"
            accessibilityLabel={t("Print button")}
            onPress={() => void openOrTell(() => printQrCode({ locationName, picture, token }))}
          />
        )}
      </View>
      <View style={styles.body}>
        {!isOnline ? (
          <OfflineState caption={t("Generating a QR Code requires an internet connection.")} />
        ) : isLoading ? (
          <Loader />
        ) : isShown ? (
          <Code locationName={locationName} picture={picture} token={token}>
            {isLow && buttons}
          </Code>
        ) : (
          <EmptyState
            icon="image-broken-variant"
            header={t("Unable to generate QR code.")}
            caption={t("If the problem persist, contact Kevra Customer Support at %{supportNumber}", {
              supportNumber: SUPPORT_NUMBER,
            })}
          />
        )}
      </View>
      {!isLow && buttons}
    </DialogBox>
  );
};

interface CodeProps {
  readonly locationName: string;
  readonly picture: string;
  readonly token: string;
  /** Shown below the code. */
  readonly children: ReactNode;
}

/**
 * Rendered only once picture and token exist. The token can be selected as text, for people who
 * can't scan the picture.
 */
const Code = ({ locationName, picture, token, children }: CodeProps) => {
  const { colors } = useAppTheme();
  return (
    <ScrollView contentContainerStyle={styles.code}>
      <View style={styles.location}>
        <Icon name="store" size={25} />
        <Text variant="h5" style={styles.name}>
          {locationName}
        </Text>
      </View>
      <View style={[styles.frame, { backgroundColor: colors.blue500 }]}>
        {/* Cameras need a dark code on a light ground, also in dark mode. */}
        <View style={[styles.paper, { backgroundColor: colors.white1 }]}>
          <Image source={{ uri: picture }} accessibilityLabel={t("QR code")} style={styles.picture} />
        </View>
      </View>
      <Text variant="h6" selectable style={styles.token}>
        {token}
      </Text>
      <Text variant="subtitle1" style={{ color: colors.green700 }}>
        {getExpiryText()}
      </Text>
      {children}
    </ScrollView>
  );
};

/**
 * The paddings set the size of the picture: a frame 300 wide less 2 × 25 leaves a paper of 250,
 * and less 2 × 20 a picture of 210. On a narrower screen the frame shrinks and the picture with
 * it.
 */
const styles = StyleSheet.create({
  header: {
    height: 56,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    marginTop: 40,
    marginHorizontal: 20,
  },
  body: { flex: 1, minHeight: 0 },
  code: { flexGrow: 1, alignItems: "center", justifyContent: "center", gap: 16, padding: 16 },
  location: { maxWidth: 300, flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 8 },
  name: { flexShrink: 1, textAlign: "center" },
  frame: { width: "100%", maxWidth: 300, aspectRatio: 1, padding: 25, borderRadius: 55 },
  paper: { flex: 1, padding: 20, borderRadius: 30 },
  picture: { width: "100%", height: "100%" },
  token: { textAlign: "center" },
  footer: { width: "100%", maxWidth: 512, alignSelf: "center", gap: 16, padding: 24 },
});
