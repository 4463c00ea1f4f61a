import { StyleSheet, View } from "react-native";
import { Button, Icon, Text, Touchable } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { groupBy } from "../../../core/records/groupBy";
import { t } from "../../../core/translator";
import { createListItemTypeConfig } from "../../../listEngine/itemTypeConfig";
import type { DraftItemType } from "./listDraft";

interface Props {
  readonly selected: DraftItemType;
  readonly onChange: (type: DraftItemType) => void;
  readonly onClose: () => void;
}

/** The types that a list without a template can use, by their categories. */
const getSections = () => {
  const names = Object.keys(createListItemTypeConfig) as DraftItemType[];
  const offered = names
    .map((value) => ({ value, ...createListItemTypeConfig[value] }))
    .filter(({ fromScratch }) => fromScratch);
  const sections = groupBy(offered, ({ category }) => category.name);
  return [...sections]
    .map(([name, types]) => ({ name, types, sortOrder: types[0]?.category.sortOrder ?? 0 }))
    .toSorted((one, other) => one.sortOrder - other.sortOrder);
};

export const ItemTypePicker = ({ selected, onChange, onClose }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <DialogBox size="medium" title={t("Type of the item")} close={onClose} innerStyle={styles.dialog}>
      <DialogBox.Content>
        <Text style={styles.notice}>{t("Some items are not supported")}</Text>
        {getSections().map(({ name, types }) => (
          <View key={name} role="group" aria-label={name}>
            <Text variant="subtitle2" style={styles.category}>
              {name}
            </Text>
            <View style={styles.tiles}>
              {types.map(({ value, iconText, displayText }) => (
                <Touchable
                  key={value}
                  aria-label={displayText}
                  aria-pressed={value === selected}
                  onPress={() => onChange(value)}
                  style={[styles.tile, value === selected && styles.selected]}
                >
                  <Icon name={iconText} size={35} />
                  <Text variant="body2" numberOfLines={2} style={styles.name}>
                    {displayText}
                  </Text>
                </Touchable>
              ))}
            </View>
          </View>
        ))}
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={onClose}>
          {t("CANCEL")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    // The dialog is only as wide as its tiles.
    dialog: { minWidth: 0 },
    notice: {
      padding: 12,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.yellowA2,
      textAlign: "center",
    },
    category: {
      paddingHorizontal: 12,
      paddingVertical: 8,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.blue500,
      color: colors.white1,
    },
    tiles: { flexDirection: "row", flexWrap: "wrap", paddingTop: 4 },
    tile: {
      width: 100,
      height: 100,
      alignItems: "center",
      justifyContent: "center",
      gap: 4,
      borderRadius: layoutMetrics.borderRadius.sm,
    },
    selected: { backgroundColor: colors.blueA1 },
    name: { textAlign: "center" },
  });
