/*
 * Draws a card for each printer and marks the one whose id is in the path. A press goes to the
 * commands of that printer, whichever tool was open before. The container passes the printers and
 * the chosen id, so nothing is kept here.
 */
import { ScrollView, StyleSheet } from "react-native";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../components";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { PrinterSummaryCard } from "../../../printers/components/tools/PrinterSummaryCard";
import { useHistory } from "../../../router";
import { pathOf } from "./paths";

interface Props {
  readonly printers: readonly PrinterDevice[];
  /**
   * Undefined while the path names no printer; no card is active then.
   */
  readonly chosenId?: string;
}

/** The list of printers: a column, or on a phone a row above the tools. */
export const PrintersSelector = ({ printers, chosenId }: Props) => {
  const history = useHistory();
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <ScrollView
      horizontal={isMobile}
      role="navigation"
      aria-label="Printers"
      style={isMobile ? styles.row : styles.column}
    >
      {printers.map(({ id }) => (
        <PrinterSummaryCard
          key={id}
          deviceId={id}
          active={id === chosenId}
          onPress={() => history.push(pathOf(id, "commands"))}
          style={styles.item}
        />
      ))}
    </ScrollView>
  );
};

const WIDTH = 260;

/**
 * A card is at least 259 wide, which fills the column of 260 beside its border of 1. `flexGrow: 0`
 * keeps the scroll view from taking room that belongs to the tools.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    column: { flexGrow: 0, width: WIDTH, borderRightWidth: 1, borderColor: colors.divider },
    row: { flexGrow: 0 },
    item: {
      minWidth: WIDTH - 1,
      borderWidth: 0,
      borderBottomWidth: 1,
      borderColor: colors.divider,
      borderRadius: 0,
    },
  });
