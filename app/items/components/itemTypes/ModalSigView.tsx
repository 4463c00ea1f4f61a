import { useRef } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import {
  type SignatureHandle,
  SignatureView,
  SignatureViewRefFuncs,
  signatureScaler,
} from "../../../components/signature";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import type { Stroke } from "../../../platform/drawing";
import { ItemTypeModal } from "../itemParts/ItemTypeModal";

/** Signatures are stored at this size, whatever screen they were drawn on. */
export const SIGNATURE_FRAME = { width: 550, height: 200 };

interface Props {
  readonly sigModalVisible: boolean;
  /** What is signed: whoever was signed out may find the pad above another list. */
  readonly promptText: string;
  /** Gets the strokes as JSON, or null for an empty pad. */
  readonly commit: (value: string | null) => unknown;
  readonly onCancelButtonPress: () => void;
  /** Called before the signature is read and saved. */
  readonly onClose: () => void;
  readonly onClear: () => void;
  /** The strokes that the pad shows at first. */
  readonly lines?: readonly Stroke[];
}

export const ModalSigView = ({
  sigModalVisible,
  promptText,
  commit,
  onCancelButtonPress,
  onClose,
  onClear,
  lines,
}: Props) => {
  const { colors } = useAppTheme();
  const pad = useRef<SignatureHandle>(null);
  if (!sigModalVisible) return null;

  const save = async () => {
    onClose();
    const { strokes } = await SignatureViewRefFuncs.save(pad.current);
    const { width, height } = SIGNATURE_FRAME;
    return commit(strokes.length > 0 ? JSON.stringify(signatureScaler(strokes, width, height)) : null);
  };
  const clear = async () => {
    await SignatureViewRefFuncs.clear(pad.current);
    onClear();
  };
  return (
    <ItemTypeModal
      visible
      closeModal={onCancelButtonPress}
      // A press beside the dialog doesn't close it, since the hand that signs rests on the screen.
      staysWhenPressedBeside
      modalHeader={t("Signature")}
      onComplete={save}
      onClear={() => void clear()}
      width={SIGNATURE_FRAME.width + 2 * layoutMetrics.padding.xlg}
    >
      <View aria-label={t("Signature Container")} style={[styles.border, { borderColor: colors.border }]}>
        <SignatureView
          ref={pad}
          lines={lines}
          lineWidth={3}
          color={colors.primary}
          accessibilityLabel={t("Signature Pad")}
          style={styles.pad}
        />
      </View>
      <Text>{promptText}</Text>
    </ItemTypeModal>
  );
};

const styles = StyleSheet.create({
  border: {
    width: "100%",
    maxWidth: SIGNATURE_FRAME.width,
    overflow: "hidden",
    borderWidth: 1,
    borderRadius: layoutMetrics.borderRadius.med,
  },
  pad: { height: SIGNATURE_FRAME.height },
});
