import { useState, useSyncExternalStore } from "react";
import { Keyboard, Pressable, ScrollView, View } from "react-native";
import { t } from "../../core/translator";
import { Icon } from "../icon/Icon";
import { ContextMenu } from "../Menu";
import { SearchInput } from "../SearchInput";
import { Text } from "../Text";
import { layoutMetrics, useDimensions, useDynamicStyleSheet } from "../theme";
import { cellSheet } from "./cellSheet";
import { useGridStore } from "./GridContext";
import type { CellProps } from "./types";
import { filterOptions, getLabel } from "./values";

/** With more options than these the menu has a search. */
const MANY_OPTIONS = 10;
/** Height of the menu without its options. Below a cell in the middle, half of the screen has to do for both. */
const AROUND = 112;
const LEAST = 3 * layoutMetrics.touchTarget;

/** Opens its menu whether or not the column can be typed into. */
export const SelectCellRenderer = (props: CellProps) => {
  const { label, value, placeholder = "" } = props;
  const styles = useDynamicStyleSheet(cellSheet);
  const [isOpen, setIsOpen] = useState(false);
  const shown = value === null || value === undefined || value === "" ? "" : getLabel(props, value);
  const close = () => setIsOpen(false);
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={close}
      accessibilityLabel={label}
      anchor={
        <Pressable
          role="button"
          aria-label={`${label}: ${shown || placeholder}`}
          aria-haspopup="menu"
          onPress={() => {
            Keyboard.dismiss();
            setIsOpen(true);
          }}
          style={styles.content}
        >
          <Text numberOfLines={1} style={[shown ? styles.text : styles.placeholder, { flex: 1 }]}>
            {shown || placeholder}
          </Text>
          <Icon name="chevron-down" size={20} />
        </Pressable>
      }
    >
      <Options {...props} close={close} />
    </ContextMenu>
  );
};

const Options = ({
  columnKey,
  value,
  options = [],
  onChange,
  close,
}: CellProps & { readonly close: () => void }) => {
  const store = useGridStore();
  const { height } = useDimensions();
  const search = useSyncExternalStore(store.subscribe, () => store.getSearch(columnKey));
  const hasSearch = options.length > MANY_OPTIONS;
  return (
    <>
      {hasSearch && (
        <View style={{ padding: 8 }}>
          <SearchInput
            placeholder={t("Search")}
            value={search}
            onChangeText={(text) => store.setSearch(columnKey, text)}
          />
        </View>
      )}
      {/* Only the options scroll, so that the search stays in sight. */}
      <ScrollView
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={{ maxHeight: Math.max(height / 2 - AROUND, LEAST) }}
      >
        {filterOptions(options, hasSearch ? search : "").map((option) => (
          <ContextMenu.Item
            key={String(option.value)}
            title={option.label}
            selected={option.value === value}
            leadingIcon={option.value === value && <Icon name="check" size={20} />}
            onPress={() => {
              close();
              onChange(option.value);
            }}
          />
        ))}
      </ScrollView>
    </>
  );
};
