import type { ReactNode, Ref } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { BarcodeFormat } from "../../platform/camera";
import { Button } from "../Button";
import { IconButton } from "../IconButton";
import { DialogFrame } from "../portal/Layer";
import { layoutMetrics, lightTheme } from "../theme";
import type { CameraRef, CodeEvent } from "./Camera";
import { QRCamera } from "./QRCamera";

interface Props {
  readonly ref?: Ref<CameraRef>;
  readonly visible: boolean;
  /** For the close control and the Escape key. The owner also closes it after a code that it accepts. */
  readonly close: () => void;
  readonly onCodeScan: (event: CodeEvent) => void;
  /** One or several kinds. All without it. */
  readonly barcodeFormat?: BarcodeFormat | readonly BarcodeFormat[];
  /** Says what to hold before the camera. */
  readonly hint?: string;
  /** The footer, usually a `QRCameraModal.ButtonFooter`. */
  readonly children?: ReactNode;
}

const ALL = Object.values(BarcodeFormat);
const SQUARE: readonly BarcodeFormat[] = [
  BarcodeFormat.QRCode,
  BarcodeFormat.DataMatrix,
  BarcodeFormat.Aztec,
];

/** The scanner over the whole screen. */
export const QRCameraModal = ({
  ref,
  visible,
  close,
  onCodeScan,
  barcodeFormat,
  hint = t("Hold the code inside the frame"),
  children,
}: Props) => {
  const formats = barcodeFormat === undefined ? ALL : [barcodeFormat].flat();
  return (
    visible && (
      <DialogFrame accessibilityLabel={t("Code scanner")} onDismiss={close} style={styles.screen}>
        <QRCamera
          ref={ref}
          hint={hint}
          isBarcodeStyle={barcodeFormat !== undefined && formats.some((format) => !SQUARE.includes(format))}
          barcodeFormats={formats}
          onCameraEvent={onCodeScan}
        />
        <IconButton
          iconName="close"
          color={colors.white1}
          accessibilityLabel={t("Close")}
          onPress={close}
          style={styles.close}
        />
        <View style={styles.footer}>{children}</View>
      </DialogFrame>
    )
  );
};

interface FooterProps {
  readonly buttons: readonly { readonly text: ReactNode; readonly onPress: () => void }[];
}

const ButtonFooter = ({ buttons }: FooterProps) => (
  <View style={styles.buttons}>
    {buttons.map(({ text, onPress }, index) => (
      <Button key={index} asLink type="white" onPress={onPress}>
        {text}
      </Button>
    ))}
  </View>
);

QRCameraModal.ButtonFooter = ButtonFooter;

const { colors } = lightTheme;

const styles = StyleSheet.create({
  screen: { backgroundColor: colors.black1 },
  close: { position: "absolute", top: 8, left: 8 },
  footer: { position: "absolute", bottom: 0, left: 0, right: 0, pointerEvents: "box-none" },
  buttons: {
    width: "100%",
    flexDirection: "row",
    justifyContent: "space-between",
    marginBottom: 24,
    paddingHorizontal: layoutMetrics.margin.xxlg,
  },
});
