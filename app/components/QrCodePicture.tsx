import { useMemo } from "react";
import { Image, StyleSheet, View } from "react-native";
import { drawQrCode } from "../core/qrCode";
import { t } from "../core/translator";
import { lightTheme } from "./theme";

/** For the camera of another device, which wants dark on light, also on a dark screen. */
export const QrCodePicture = ({ text }: { readonly text: string }) => {
  const picture = useMemo(() => drawQrCode(text), [text]);
  return (
    <View style={styles.paper}>
      <Image source={{ uri: picture }} accessibilityLabel={t("QR code")} style={styles.picture} />
    </View>
  );
};

const styles = StyleSheet.create({
  paper: { padding: 16, backgroundColor: lightTheme.colors.white1 },
  picture: { width: 200, height: 200 },
});
