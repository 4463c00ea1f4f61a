/*
 * Draws a row of chips that scrolls sideways, one for people and one for each kind of request. It
 * holds no state: the parent passes the choice and decides what a press does. Chips stay pressable
 * while selected, so that the parent can undo a choice.
 */
import { ScrollView, StyleSheet } from "react-native";
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import { FilterChipState } from "./requestFilter";

interface Props {
  readonly selectedChip: FilterChipState;
  readonly selectedPeopleIds: readonly string[];
  readonly onSelectChip: (chip: FilterChipState) => void;
  readonly onPeopleSelect: () => void;
}

/**
 * No ids give "People", one gives "1 Person" and three give "3 People".
 */
const getPeopleChipText = ({ length }: readonly string[]): string => {
  if (length === 0) return t("People");
  return length === 1 ? t("1 Person") : t("%{numberOfPeople} People", { numberOfPeople: length });
};

/**
 * The labels are functions, so they are translated when drawn and not once when the module loads.
 */
const KINDS = [
  { chip: FilterChipState.TRADES, getLabel: () => t("Trades") },
  { chip: FilterChipState.PICKUPS, getLabel: () => t("Pickups") },
  { chip: FilterChipState.TIME_OFF, getLabel: () => t("Time Off") },
  { chip: FilterChipState.AVAILABILITY, getLabel: () => t("Availability") },
];

/** Chooses whose requests are shown, and of which kind. */
export const FilterChips = ({ selectedChip, selectedPeopleIds, onSelectChip, onPeopleSelect }: Props) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.row}>
    <Chip
      selected={selectedPeopleIds.length > 0}
      allowPressWhenSelected
      trailingIcon="chevron-down"
      onPress={onPeopleSelect}
    >
      {getPeopleChipText(selectedPeopleIds)}
    </Chip>
    {KINDS.map(({ chip, getLabel }) => (
      <Chip
        key={chip}
        selected={selectedChip === chip}
        allowPressWhenSelected
        onPress={() => onSelectChip(chip)}
      >
        {getLabel()}
      </Chip>
    ))}
  </ScrollView>
);

/**
 * A ScrollView grows by default, and would take height from the list below this row.
 */
const styles = StyleSheet.create({ row: { flexGrow: 0 } });
