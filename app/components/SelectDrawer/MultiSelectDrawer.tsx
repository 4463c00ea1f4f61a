import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { findByWords } from "../../core/text/search";
import { t } from "../../core/translator";
import { BottomActionButton } from "../BottomActionButton";
import { Chip } from "../Chip";
import { Divider } from "../Divider";
import { Drawer } from "../Drawer";
import { MultiSelect, type MultiSelectProps } from "../MultiSelect";
import type { PopupProps } from "../portal/host";
import { useKeptOpen } from "../useUnsaved";
import { NoMatch } from "./NoMatch";

interface Props<Item> extends PopupProps<readonly string[]>, MultiSelectProps<Item> {
  readonly items: readonly Item[];
  readonly selected?: readonly string[];
  readonly title: string;
  readonly closeIcon?: "arrow-left" | "close";
  /** The text of a button that answers with the ticked items. Without such a button, every way of closing does. */
  readonly buttonText?: string;
  readonly requireSelection?: boolean;
  /** False: the button doesn't close the drawer while nothing is ticked. */
  readonly closeOnEmpty?: boolean;
  readonly enableClearSelection?: boolean;
  readonly searchable?: boolean;
  readonly openSearchInitially?: boolean;
}

/** A drawer in which any number of items can be ticked. Answers with their ids, in the order in which they were ticked. */
export const MultiSelectDrawer = <Item extends object>({
  items,
  selected: initial = [],
  title,
  closeIcon,
  buttonText,
  requireSelection = false,
  closeOnEmpty = true,
  enableClearSelection = false,
  searchable = true,
  openSearchInitially,
  open,
  requestClose,
  cancel,
  complete,
  ...list
}: Props<Item>) => {
  const [search, setSearch] = useState("");
  const [ticked, setTicked] = useState<readonly string[] | null>(null);
  const selected = ticked ?? initial;
  const [isSubmitted, setIsSubmitted] = useState(buttonText === undefined);

  useKeptOpen(ticked !== null);
  const submit = () => {
    if (selected.length === 0 && !closeOnEmpty) return complete(selected);
    setIsSubmitted(true);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (isSubmitted ? complete(selected) : cancel())}>
      <Drawer.Header
        title={title}
        onClose={requestClose}
        closeIcon={closeIcon}
        searchable={searchable}
        openSearchInitially={openSearchInitially}
        searchValue={search}
        onSearchChange={setSearch}
      />
      <Divider />
      {enableClearSelection && (
        <View style={styles.clear}>
          <Chip icon="close" disabled={selected.length === 0} onPress={() => setTicked([])}>
            {t("Clear selection")}
          </Chip>
        </View>
      )}
      <MultiSelect
        {...list}
        data={findByWords(items, list.labelExtractor, search)}
        selected={selected}
        onChange={setTicked}
        emptyState={<NoMatch />}
      />
      {buttonText !== undefined && (
        <BottomActionButton
          buttonText={buttonText}
          disabled={requireSelection && selected.length === 0}
          onPress={submit}
        />
      )}
    </Drawer>
  );
};

const styles = StyleSheet.create({ clear: { flexDirection: "row", paddingHorizontal: 12 } });
