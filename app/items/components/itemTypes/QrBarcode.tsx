/*
 * Shows a button that opens the camera, and answers the item once a fitting code is read. Each
 * code goes through judge, which asks takesCode whether it belongs to this item. A right code
 * closes the camera and commits 1, while a wrong one leaves it open with a message and commits
 * nothing.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Text } from "../../../components";
import { BarcodeFormat, type CameraRef, QRCameraModal } from "../../../components/camera";
import { lightTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import type { ReadCode } from "../../../platform/camera/types";
import { takesCode } from "../../takesCode";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment QrBarcode_itemResult on ItemResult {
    resultDouble
    itemTemplate {
      type
      calculatedItemFormula
    }
  }
`;

/** Answers with a scanned code, which proves that somebody was at its place. */
export const QrBarcode = ({
  itemResult,
  itemTemplate,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const camera = useRef<CameraRef>(null);
  const [isScanning, setIsScanning] = useState(false);
  const [isWrong, setIsWrong] = useState(false);
  // The answer is 1 or missing. Any other number would count as not scanned.
  const isScanned = itemResult.resultDouble === 1;
  const isQrCode = itemTemplate.type === ITEM_TYPES.QR_CODE;
  const label = isScanned ? t("Scanned") : t("Scan Code");

  const judge = (code: ReadCode) => {
    const isRight = takesCode(itemTemplate, code);
    // Set for right codes as well, so that the message of an earlier wrong one goes away.
    setIsWrong(!isRight);
    // The camera is started again after a wrong code, so that the next one can be read without
    // closing the modal.
    if (!isRight) return camera.current?.restart();
    setIsScanning(false);
    commit({ resultDouble: 1 });
  };
  return (
    <>
      <ItemTypeButton
        leadingIcon={isScanned ? "check-bold" : isQrCode ? "qrcode-scan" : "barcode-scan"}
        label={label}
        accessibilityLabel={`${promptText} ${label}`}
        aria-busy={isSaving}
        outlined={!isScanned}
        disabled={isReadOnly}
        onPress={() => {
          // Closing the camera leaves the flag as it was, so it is reset here. Otherwise the next
          // scan would begin with the message about the last one.
          setIsWrong(false);
          setIsScanning(true);
        }}
      />
      <QRCameraModal
        ref={camera}
        visible={isScanning}
        close={() => setIsScanning(false)}
        barcodeFormat={isQrCode ? BarcodeFormat.QRCode : undefined}
        onCodeScan={({ nativeEvent }) => judge(nativeEvent.Barcode)}
      >
        {isWrong && (
          <View role="alert" style={styles.message}>
            <Text variant="subtitle1" style={styles.text}>
              {t("This is another code. Scan the one that belongs to this item.")}
            </Text>
          </View>
        )}
      </QRCameraModal>
    </>
  );
};

/**
 * The message takes its colors from the light theme at load, so it looks the same in whichever
 * theme the app is shown.
 */
const { colors } = lightTheme;

const styles = StyleSheet.create({
  message: { margin: 16, padding: 16, borderRadius: 12, backgroundColor: colors.red600 },
  text: { textAlign: "center", color: colors.white1 },
});
