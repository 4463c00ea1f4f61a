/*
 * Shows the requests that fit the shift: trade or drop for one's own, and asking for a trade for
 * any other. The parent holds the open state and decides what each entry does; the menu only
 * closes itself through the parent and passes the choice on.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { t } from "../../../core/translator";

interface Props {
  readonly isOpen: boolean;
  readonly onCloseMenu: () => void;
  readonly isMyShift: boolean;
  readonly onTradeShiftPress: () => void;
  readonly onDropShiftPress: () => void;
  /** Asks for a coworker's shift. */
  readonly onRequestTradePress: () => void;
}

/** The menu of requests that somebody can make for a shift. */
export const ShiftDetailsActionMenu = ({
  isOpen,
  onCloseMenu,
  isMyShift,
  onTradeShiftPress,
  onDropShiftPress,
  onRequestTradePress,
}: Props) => {
  // Returns a handler and runs nothing yet, so it can be called while rendering.
  const choose = (act: () => void) => () => {
    // Closed first, or the menu would stay above the screen that opens.
    onCloseMenu();
    act();
  };
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={onCloseMenu}
      accessibilityLabel={t("Shift details action menu")}
      anchor={<View style={styles.anchor} />}
    >
      {isMyShift ? (
        <>
          <ContextMenu.Item
            title={t("Trade shift")}
            leadingIcon={<Icon name="swap-horizontal" />}
            onPress={choose(onTradeShiftPress)}
          />
          <ContextMenu.Item
            title={t("Drop shift")}
            leadingIcon={<Icon name="sort-clock-ascending-outline" />}
            onPress={choose(onDropShiftPress)}
          />
        </>
      ) : (
        <ContextMenu.Item
          title={t("Request trade")}
          leadingIcon={<Icon name="swap-horizontal" />}
          onPress={choose(onRequestTradePress)}
        />
      )}
    </ContextMenu>
  );
};

/**
 * The button that opens the menu is in the app bar, outside this component. This tiny empty view
 * at the right edge gives the menu something to attach to.
 */
const styles = StyleSheet.create({ anchor: { width: 1, height: 1, alignSelf: "flex-end" } });
