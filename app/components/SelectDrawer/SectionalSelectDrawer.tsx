import { type ReactElement, useState } from "react";
import { findByWords } from "../../core/text/search";
import { t } from "../../core/translator";
import { BottomActionButton } from "../BottomActionButton";
import { Divider } from "../Divider";
import { Drawer } from "../Drawer";
import type { PopupProps } from "../portal/host";
import { type RadioSection, SingleSelectRadioButtons } from "../RadioButtons";
import type { RadioValue } from "../RadioButtons/RadioButton";
import { NoMatch } from "./NoMatch";

interface Choice<Value> {
  readonly value: Value;
}

export interface SelectDrawerProps<Value extends RadioValue> extends PopupProps<Choice<Value>> {
  readonly selected?: Value | null;
  readonly title: string;
  readonly searchable?: boolean;
  readonly openSearchInitially?: boolean;
  /** Drawn when no option matches the search. */
  readonly emptyState?: ReactElement;
  readonly headerColor?: string;
  readonly closeIcon?: "arrow-left" | "close";
  /** Called at once with each choice. The drawer then ends as cancelled. */
  readonly onChange?: (choice: Choice<Value>) => void;
  /** With `onChange`: further choices can follow, until "Done". */
  readonly remainOpenOnChange?: boolean;
}

interface Props<Value extends RadioValue> extends SelectDrawerProps<Value> {
  readonly sections: readonly RadioSection<Value>[];
}

/** A drawer to choose one of many values, under titles. The choice is seen while it moves out, and answered after that. */
export const SectionalSelectDrawer = <Value extends RadioValue>({
  sections,
  selected,
  title,
  searchable,
  openSearchInitially,
  emptyState = <NoMatch />,
  headerColor,
  closeIcon,
  onChange,
  remainOpenOnChange = false,
  open,
  requestClose,
  cancel,
  complete,
}: Props<Value>) => {
  const [search, setSearch] = useState("");
  const [value, setValue] = useState(selected ?? null);
  const [isDone, setIsDone] = useState(false);
  const staysOpen = onChange !== undefined && remainOpenOnChange;

  const choose = (next: Value) => {
    setValue(next);
    onChange?.({ value: next });
    if (!staysOpen) requestClose();
  };
  const finish = () => {
    const isAnswer = isDone || (!onChange && value !== selected);
    if (isAnswer && value !== null) complete({ value });
    else cancel();
  };
  return (
    <Drawer visible={open} onClose={finish}>
      <Drawer.Header
        title={title}
        onClose={requestClose}
        closeIcon={closeIcon}
        headerColor={headerColor}
        searchable={searchable}
        openSearchInitially={openSearchInitially}
        searchValue={search}
        onSearchChange={setSearch}
      />
      <Divider />
      <SingleSelectRadioButtons
        accessibilityLabel={title}
        sections={sections.map(({ data, ...section }) => ({
          ...section,
          data: findByWords(data, ({ label }) => label, search),
        }))}
        value={value}
        onValueChange={choose}
        onSelectAgain={staysOpen ? undefined : requestClose}
        emptyState={emptyState}
      />
      {staysOpen && (
        <BottomActionButton
          buttonText={t("Done")}
          onPress={() => {
            setIsDone(true);
            requestClose();
          }}
        />
      )}
    </Drawer>
  );
};
