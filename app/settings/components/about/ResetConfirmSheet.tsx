/*
 * Bottom sheet with the last question before a reset. It holds no state and deletes nothing: the
 * parent passes in the flags and callbacks, and only the location's name comes from the store. The
 * text depends on whether the data will be installed again, and an extra alert appears when files
 * would be lost. While the reset runs, both buttons are disabled and the red one shows that it is
 * loading.
 */
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { Text, useAppTheme } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { t } from "../../../core/translator";
import { selectLocationName } from "../../../state/auth/deviceAuth";

interface Props {
  readonly open: boolean;
  /**
   * Runs when the sheet itself is closed, also during a reset, because `resetInProgress` blocks
   * only the buttons.
   */
  readonly cancelAction: () => void;
  /**
   * Runs when the Cancel button is pressed, unlike `cancelAction`.
   */
  readonly requestClose: () => void;
  readonly performResetAction: () => void;
  readonly resetInProgress: boolean;
  /**
   * Changes only the wording here. What is really deleted or installed again is decided by whoever
   * passes `performResetAction`.
   */
  readonly willHaveReinstall: boolean;
  /** Number of files that could not be uploaded. They are deleted with the data. */
  readonly failedFiles: number;
}

/** Asks a last time before the location's data is deleted. */
export const ResetConfirmSheet = ({
  open,
  cancelAction,
  requestClose,
  performResetAction,
  resetInProgress,
  willHaveReinstall,
  failedFiles,
}: Props) => {
  const { colors } = useAppTheme();
  // Without a name the sentence is still shown, with nothing in the name's place.
  const locationName = useSelector(selectLocationName) ?? "";
  return (
    <BottomSheet
      visible={open}
      onClose={cancelAction}
      accessibilityLabel={t("Delete the data of this device")}
      renderContent={() => (
        <>
          <Text style={styles.text}>
            {willHaveReinstall
              ? t(
                  "All data associated with %{locationName} will be deleted from this device and reinstalled.",
                  {
                    locationName,
                  },
                )
              : t("All data associated with %{locationName} will be deleted from this device.", {
                  locationName,
                })}
          </Text>
          {failedFiles > 0 && (
            <Text role="alert" style={[styles.text, { color: colors.error }]}>
              {t(
                {
                  one: "One file could not be sent to the server. It will be lost.",
                  other: "%{count} files could not be sent to the server. They will be lost.",
                },
                { count: failedFiles },
              )}
            </Text>
          )}
          <BottomSheet.ButtonRow
            buttonDefs={[
              { children: t("CANCEL"), outlined: true, disabled: resetInProgress, onPress: requestClose },
              {
                children: t("RESET"),
                type: "red",
                loading: resetInProgress,
                disabled: resetInProgress,
                onPress: performResetAction,
              },
            ]}
          />
        </>
      )}
    />
  );
};

const styles = StyleSheet.create({ text: { marginBottom: 20 } });
