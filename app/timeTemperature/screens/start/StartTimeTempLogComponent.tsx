/*
 * Lays out the dialog for starting a process: an app bar with the choices, an optional message and
 * the button that continues. It holds no state of its own; what it shows and what its buttons do
 * come from the props. QueryState decides whether the choices appear, while the message and the
 * button lie outside it and don't depend on the products being there.
 */
import { StyleSheet, View } from "react-native";
import { type IconName, PromisePortal, ROWS_COLUMN, useAppTheme } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { CollapsibleAppBar } from "../../../components/CollapsibleAppBar";
import { DialogFrame } from "../../../components/portal/Layer";
import { Snackbar } from "../../../components/snackbar/Snackbar";
import { t } from "../../../core/translator";
import { type Query, QueryState } from "../../../graphql/client";
import { Content, type ContentProps } from "./Content";

/**
 * A message shown above the button until the parent passes null.
 */
export interface SnackbarInfo {
  readonly message: string;
  readonly iconName: IconName;
  readonly backgroundColor?: string;
}

/**
 * Extends the props of Content, and whatever the component doesn't take out by name is passed on
 * to it. A new prop meant for the dialog alone has to be added to the destructuring too, or it
 * ends up in Content.
 */
interface Props extends ContentProps {
  /** Query for the products. */
  readonly query: Query<unknown>;
  /** Why there is no product to choose. */
  readonly empty: string;
  /**
   * Shows progress on the button and disables it, so a second press can't start another save in
   * the meantime.
   */
  readonly isSaving: boolean;
  readonly onClose: () => void;
  /**
   * Can be called before anything is chosen or loaded, because the button is disabled only during
   * a save. The check for a complete choice is up to the handler.
   */
  readonly onSave: () => void;
  readonly snackbarInfo: SnackbarInfo | null;
}

/** Fills the screen. The provider inside shows pop-ups above the dialog. */
export const StartTimeTempLogComponent = ({
  query,
  empty,
  isSaving,
  onClose,
  onSave,
  snackbarInfo,
  ...content
}: Props) => {
  // The pop-up hooks in Content find the provider below. A component that renders this dialog gets
  // its own pop-ups from a provider further out.
  const { colors } = useAppTheme();
  const title = t("Start a process");
  return (
    <DialogFrame
      accessibilityLabel={title}
      onDismiss={onClose}
      style={{ backgroundColor: colors.background }}
    >
      <PromisePortal.Provider>
        <View style={styles.fill}>
          <CollapsibleAppBar
            titleText={title}
            editable={false}
            middleIconName="sun-snowflake"
            leftIconName="close"
            leftIconOnPress={onClose}
            content={
              <QueryState
                query={query}
                data={content.products}
                failed={t("The products could not be read")}
                empty={empty}
              >
                {() => (
                  <View style={styles.rows}>
                    <Content {...content} />
                  </View>
                )}
              </QueryState>
            }
          />
        </View>
        {snackbarInfo && (
          <View role="alert" style={styles.message}>
            <Snackbar
              title={snackbarInfo.message}
              icon={snackbarInfo.iconName}
              backgroundColor={snackbarInfo.backgroundColor}
            />
          </View>
        )}
        <BottomActionButton
          buttonText={t("Continue")}
          accessibilityLabel={t("Continue")}
          loading={isSaving}
          disabled={isSaving}
          onPress={onSave}
        />
      </PromisePortal.Provider>
    </DialogFrame>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  rows: ROWS_COLUMN,
  message: { alignItems: "center" },
});
