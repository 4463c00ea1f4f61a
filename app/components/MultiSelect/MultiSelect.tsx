import { type ReactElement, memo } from "react";
import { SectionList, StyleSheet } from "react-native";
import type { IconName } from "../icon/Icon";
import { type ItemIcon, type ItemStyles, MultiSelectItem } from "./MultiSelectItem";

export interface MultiSelectProps<Item> {
  readonly idExtractor: (item: Item) => string;
  readonly labelExtractor: (item: Item) => string;
  readonly descriptionExtractor?: (item: Item) => string | undefined;
  readonly iconExtractor?: (item: Item) => ItemIcon | undefined;
  /** Whether an item can't be ticked. By default its own `isDisabled` says so. */
  readonly disabledExtractor?: (item: Item) => boolean;
  readonly maxNumberOfLines?: number;
}

interface Props<Item> extends MultiSelectProps<Item> {
  readonly data?: readonly Item[];
  /** Items under titles, in place of `data`. */
  readonly sections?: readonly { readonly data: readonly Item[] }[];
  readonly renderSectionHeader?: (section: { readonly data: readonly Item[] }) => ReactElement | null;
  /** The ids, in the order in which they were ticked. */
  readonly selected: readonly string[];
  readonly onChange: (selected: readonly string[]) => void;
  readonly onIconPress?: (item: Item) => void;
  /** Drawn when there are no items. */
  readonly emptyState?: ReactElement;
  /** An item's own `itemStyles` take the place of those of the same name. */
  readonly itemStyles?: ItemStyles;
  readonly scrollEnabled?: boolean;
}

interface RowProps<Item> {
  readonly item: Item;
  readonly isSelected: boolean;
  readonly list: Props<Item>;
}

/** For items that name their icon themselves. */
export const defaultIconExtractor = ({ icon }: { readonly icon: IconName }): ItemIcon => ({ name: icon });

const getItemStyles = (item: object): ItemStyles | undefined =>
  "itemStyles" in item ? (item.itemStyles as ItemStyles) : undefined;

const checkIsDisabled = (item: object): boolean => "isDisabled" in item && Boolean(item.isDisabled);

const ItemRow = <Item extends object>({ item, isSelected, list }: RowProps<Item>) => {
  const { selected, onChange, onIconPress } = list;
  const id = list.idExtractor(item);
  return (
    <MultiSelectItem
      label={list.labelExtractor(item)}
      description={list.descriptionExtractor?.(item)}
      icon={list.iconExtractor?.(item)}
      isSelected={isSelected}
      isDisabled={list.disabledExtractor ? list.disabledExtractor(item) : checkIsDisabled(item)}
      onPress={() => onChange(isSelected ? selected.filter((other) => other !== id) : [...selected, id])}
      onIconPress={onIconPress && (() => onIconPress(item))}
      componentStyles={{ ...list.itemStyles, ...getItemStyles(item) }}
      maxNumberOfLines={list.maxNumberOfLines}
    />
  );
};
/** Not drawn again while the list scrolls. */
const Row = memo(ItemRow) as typeof ItemRow;

/** A list in which any number of items can be ticked. It draws only the rows that are near the screen. */
export const MultiSelect = <Item extends object>(props: Props<Item>) => {
  const { data = [], sections = [{ data }], renderSectionHeader, selected, idExtractor } = props;
  return (
    <SectionList
      sections={sections.filter((section) => section.data.length > 0)}
      renderSectionHeader={({ section }) => renderSectionHeader?.(section) ?? null}
      keyExtractor={idExtractor}
      renderItem={({ item }) => (
        <Row item={item} isSelected={selected.includes(idExtractor(item))} list={props} />
      )}
      extraData={selected}
      ListEmptyComponent={props.emptyState}
      initialNumToRender={16}
      keyboardShouldPersistTaps="handled"
      scrollEnabled={props.scrollEnabled}
      contentContainerStyle={styles.content}
    />
  );
};

const styles = StyleSheet.create({ content: { flexGrow: 1 } });
