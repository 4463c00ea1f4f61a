/*
 * Draws the catalogue's categories as a scrolling list of equally high rows with a coloured circle
 * and a name. It holds no state: the parent says which id is selected, and a press hands the whole
 * category back to the parent, whose new selectedCategoryId then marks the row.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { type AppTheme, FOCUS_RING_INSIDE, Text, Touchable, useDynamicStyleSheet } from "../../../components";
import { checkIsLowContrast, correctColor } from "../../components/card/colors";
import { getCategoryName, type LabelCategory } from "./labelCategories";

interface Props {
  readonly categories: readonly LabelCategory[];
  readonly selectedCategoryId?: string;
  readonly selectCategory: (category: LabelCategory) => void;
}

/**
 * Serves both as the height in the row style and in getItemLayout, where the row at index 3 starts
 * at 3 * 48 = 144. If the two differed, the list would look for rows in the wrong places.
 */
const ROW_HEIGHT = 48;

export const Categories = ({ categories, selectedCategoryId, selectCategory }: Props) => (
  <FlatList
    data={categories}
    keyExtractor={({ id }) => id}
    extraData={selectedCategoryId}
    getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
    showsVerticalScrollIndicator={false}
    renderItem={({ item }) => (
      <Category category={item} isSelected={item.id === selectedCategoryId} selectCategory={selectCategory} />
    )}
  />
);

interface CategoryProps extends Pick<Props, "selectCategory"> {
  readonly category: LabelCategory;
  readonly isSelected: boolean;
}

const Category = ({ category, isSelected, selectCategory }: CategoryProps) => {
  // correctColor returns bare hex digits, also for a missing colour, so the # is put in front
  // here.
  const styles = useDynamicStyleSheet(sheet, { color: `#${correctColor(category.color)}`, isSelected });
  const name = getCategoryName(category);
  return (
    <Touchable
      aria-label={name}
      aria-current={isSelected || undefined}
      onPress={() => selectCategory(category)}
      style={styles.row}
    >
      <View style={styles.circle} />
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </Touchable>
  );
};

/**
 * A circle whose colour hardly differs from the background gets a muted border, or it would
 * vanish. FOCUS_RING_INSIDE is spread last, so its properties win.
 */
const sheet = (
  { dark, colors }: AppTheme,
  { color, isSelected }: { readonly color: string; readonly isSelected: boolean },
) =>
  StyleSheet.create({
    row: {
      height: ROW_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      ...(isSelected && { backgroundColor: dark ? colors.gray300 : colors.blue50 }),
      ...FOCUS_RING_INSIDE,
    },
    circle: {
      width: 16,
      height: 16,
      borderRadius: 8,
      borderWidth: 1,
      backgroundColor: color,
      borderColor: checkIsLowContrast(colors.background, color) ? colors.textMuted : color,
    },
    name: { flex: 1 },
  });
