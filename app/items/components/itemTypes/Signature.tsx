/*
 * Shows a drawn signature, or a button to sign when there are no strokes. Both lead to sign, which
 * opens the pad in a portal and waits for it. The pad ends in one of two ways: cancelled, which
 * leaves the answer alone, or completed with a text or null, which is committed. Signing decides
 * between them when nothing was drawn.
 */
import { useRef } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { type PopupProps, Touchable, usePromisePortal } from "../../../components";
import { readSignature } from "../../../components/signature";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { Drawing, type Stroke } from "../../../platform/drawing";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import { ModalSigView, SIGNATURE_FRAME } from "./ModalSigView";
import type { ItemControlProps } from "./types";

graphql`
  fragment Signature_itemResult on ItemResult {
    resultText
  }
`;

/** Answers with a signature, drawn with a finger. */
export const Signature = ({ itemResult, promptText, commit, isReadOnly, isSaving }: ItemControlProps) => {
  const { showPortalAsync } = usePromisePortal();
  // The text is read into strokes, and their number decides what is shown: a text without strokes
  // counts as unsigned.
  const strokes = readSignature(itemResult.resultText);
  const sign = async () => {
    const { cancelled, data } = await showPortalAsync(Signing, { promptText });
    // Null is a real result here, as it clears the answer. That is why the test is on cancelled
    // and not on data.
    if (!cancelled) commit({ resultText: data });
  };
  return strokes.length > 0 ? (
    <Signed
      strokes={strokes}
      accessibilityLabel={`${promptText} ${t("Signed")}`}
      isBusy={isSaving}
      disabled={isReadOnly}
      onPress={() => void sign()}
    />
  ) : (
    <ItemTypeButton
      label={t("Sign")}
      accessibilityLabel={`${promptText} ${t("Sign")}`}
      leadingIcon="signature-freehand"
      aria-busy={isSaving}
      outlined
      disabled={isReadOnly}
      onPress={() => void sign()}
      style={styles.end}
    />
  );
};

interface SigningProps extends PopupProps<string | null>, Pick<ItemControlProps, "promptText"> {}

const Signing = ({ promptText, open, requestClose, cancel, complete }: SigningProps) => {
  // Remembers a press on clear for as long as the pad is open. With an earlier signature, done
  // without drawing gives null and cancels, while clear and then done gives null and completes
  // with it. A ref is enough, since nothing on the screen depends on it.
  const isCleared = useRef(false);
  return (
    <ModalSigView
      sigModalVisible={open}
      promptText={promptText}
      // Closing the pad without drawing keeps the earlier signature.
      commit={(resultText) => (resultText !== null || isCleared.current ? complete(resultText) : cancel())}
      onCancelButtonPress={cancel}
      onClose={requestClose}
      onClear={() => {
        isCleared.current = true;
      }}
    />
  );
};

interface SignedProps {
  readonly strokes: readonly Stroke[];
  readonly accessibilityLabel: string;
  readonly isBusy: boolean;
  readonly disabled: boolean;
  readonly onPress: () => void;
}

const Signed = ({ strokes, accessibilityLabel, isBusy, disabled, onPress }: SignedProps) => {
  const { ifAuthedPersonDo } = useAuth();
  const { colors } = useAppTheme();
  const frame = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      aria-label={accessibilityLabel}
      aria-busy={isBusy}
      disabled={disabled}
      onPress={() => ifAuthedPersonDo(onPress)}
      style={[styles.end, frame.signature]}
    >
      <View style={styles.drawing}>
        <Drawing strokes={strokes} color={colors.text} lineWidth={5} frame={SIGNATURE_FRAME} />
      </View>
    </Touchable>
  );
};

/**
 * The box has the proportions of the frame that is passed to Drawing, so the two must change
 * together.
 */
const styles = StyleSheet.create({
  end: { alignSelf: "flex-end" },
  drawing: { width: 220, aspectRatio: SIGNATURE_FRAME.width / SIGNATURE_FRAME.height },
});

/**
 * Kept apart from the styles above because these depend on the theme, which is known only while
 * rendering.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    signature: {
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.surface,
    },
  });
