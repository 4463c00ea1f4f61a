import type { ReactElement } from "react";
import { SectionList, StyleSheet } from "react-native";
import { type ItemIcon, type ItemStyles, MultiSelectItem } from "./MultiSelectItem";

export interface MultiSelectProps<Item> {
  readonly idExtractor: (item: Item) => string;
  readonly labelExtractor: (item: Item) => string;
  readonly descriptionExtractor?: (item: Item) => string | undefined;
  readonly iconExtractor?: (item: Item) => ItemIcon | undefined;
  readonly disabledExtractor?: (item: Item) => boolean;
  readonly maxNumberOfLines?: number;
}

interface Props<Item> extends MultiSelectProps<Item> {
  readonly data?: readonly Item[];
  /** Instead of `data`. */
  readonly sections?: readonly { readonly data: readonly Item[] }[];
  readonly renderSectionHeader?: (section: { readonly data: readonly Item[] }) => ReactElement | null;
  /** The ids, in the order in which they were ticked. */
  readonly selected: readonly string[];
  readonly onChange: (selected: readonly string[]) => void;
  readonly onIconPress?: (item: Item) => void;
  /** Where there is no item. */
  readonly emptyState?: ReactElement;
  readonly itemStyles?: ItemStyles;
  readonly scrollEnabled?: boolean;
}

/** Any number of many. It draws only the rows that are near the screen. */
export const MultiSelect = <Item extends object>({
  data = [],
  sections = [{ data }],
  renderSectionHeader,
  selected,
  onChange,
  idExtractor,
  labelExtractor,
  descriptionExtractor,
  iconExtractor,
  disabledExtractor,
  onIconPress,
  emptyState,
  itemStyles,
  maxNumberOfLines,
  scrollEnabled,
}: Props<Item>) => (
  <SectionList
    sections={sections.filter((section) => section.data.length > 0)}
    renderSectionHeader={({ section }) => renderSectionHeader?.(section) ?? null}
    keyExtractor={idExtractor}
    renderItem={({ item }) => {
      const id = idExtractor(item);
      const isSelected = selected.includes(id);
      return (
        <MultiSelectItem
          label={labelExtractor(item)}
          description={descriptionExtractor?.(item)}
          icon={iconExtractor?.(item)}
          isSelected={isSelected}
          isDisabled={disabledExtractor?.(item)}
          onPress={() => onChange(isSelected ? selected.filter((other) => other !== id) : [...selected, id])}
          onIconPress={onIconPress && (() => onIconPress(item))}
          componentStyles={itemStyles}
          maxNumberOfLines={maxNumberOfLines}
        />
      );
    }}
    extraData={selected}
    ListEmptyComponent={emptyState}
    initialNumToRender={16}
    keyboardShouldPersistTaps="handled"
    scrollEnabled={scrollEnabled}
    style={styles.list}
    contentContainerStyle={styles.content}
  />
);

const styles = StyleSheet.create({ list: { flex: 1 }, content: { flexGrow: 1 } });
