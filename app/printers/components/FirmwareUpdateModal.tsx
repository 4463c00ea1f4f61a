/*
 * Shows a dialog with the four steps of a printer's firmware update and hands the decision back to
 * its opener. Nothing here starts the update: "Update" only calls `complete`, while "Cancel" and
 * closing the dialog both call `cancel`. Pressing step 1 dispatches `resetPrinter` for the given
 * printer and calls neither of them, so it can be pressed again when step 2 sends the person back.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { Button, type PopupProps, Text, useDimensions } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { t } from "../../core/translator";
import { resetPrinter } from "../../peripherals/state/printerSettings";

interface StepProps {
  readonly number: number;
  readonly title: string;
  /**
   * Left out for a step that is only to be read.
   */
  readonly onPress?: () => void;
  readonly children: ReactNode;
}

/**
 * With `onPress` the title is a link button, without it plain text; the number stands in front
 * either way. In this dialog only step 1 has something to press.
 */
const Step = ({ number, title, onPress, children }: StepProps) => (
  <View>
    {onPress ? (
      <Button asLink onPress={onPress} style={styles.link}>
        {`${number}. ${title}`}
      </Button>
    ) : (
      <Text variant="subtitle1">{`${number}. ${title}`}</Text>
    )}
    <Text style={styles.description}>{children}</Text>
  </View>
);

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  /** Its device id. */
  readonly printerId: string;
}

/** Says what to do at the printer before its firmware is updated. Completes when the person wants the update. */
export const FirmwareUpdateModal = ({ printerId, cancel, complete }: Props) => {
  // Whoever stands at the printer may be signed out meanwhile.
  useIsForAll();
  const { isMobile } = useDimensions();
  const dispatch = useDispatch();
  return (
    <DialogBox title={t("Firmware Update")} size={isMobile ? "full" : "medium"} close={cancel}>
      <DialogBox.Content>
        <Text variant="subtitle1">
          {t("Updating your printer firmware will prevent certain connection problems.")}
        </Text>
        <Step number={1} title={t("Restart your printer.")} onPress={() => dispatch(resetPrinter(printerId))}>
          {t("Push and hold the power button for 5 seconds and then turn it back on.")}
        </Step>
        <Step number={2} title={t("Verify the printer has been restarted.")}>
          {t("Press the pause button. If the printer does not pause, start over with Step 1.")}{" "}
          {t("Press the pause button again to unpause the printer. The printer should now be unpaused.")}
        </Step>
        <Step number={3} title={t('Tap on "Update".')}>
          {t(
            "This could take 10-15 minutes. Your printer will be unusable during this time. Do not touch it.",
          )}
        </Step>
        <Step number={4} title={t("You may continue to use the Kevra app.")}>
          {t("We will notify you when the update is finished.")}
        </Step>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button onPress={() => complete()}>{t("Update")}</Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

/**
 * `alignSelf` keeps the link from stretching across its column, and without horizontal padding its
 * text begins at the same left edge as the plain titles. The description is set in by 20 from
 * there.
 */
const styles = StyleSheet.create({
  link: { alignSelf: "flex-start", paddingHorizontal: 0 },
  description: { paddingLeft: 20 },
});
