/*
 * Shows options with checkboxes in a drawer and keeps a draft of the ticked ids. The draft starts
 * from the caller's selection and reaches the caller only through Save; closing in another way
 * drops it. As long as the draft differs and isn't saved, useUnsaved is told so. While pending is
 * set, it replaces both the options and the Save button.
 */
import { type ReactNode, useState } from "react";
import { Divider } from "../../../../components";
import { BottomActionButton } from "../../../../components/BottomActionButton";
import { Drawer } from "../../../../components/Drawer";
import { MultiSelect } from "../../../../components/MultiSelect";
import type { PopupProps } from "../../../../components/portal/host";
import { useUnsaved } from "../../../../components/useUnsaved";
import { isDeepEqual } from "../../../../core/records/isDeepEqual";
import { t } from "../../../../core/translator";
import { SettingsPanelSectionHeader } from "./SettingsPanelSectionHeader";

interface CheckboxOption {
  readonly id: string;
  readonly label: string;
  readonly description?: string;
  readonly isDisabled?: boolean;
  /** Opens more information on the option. */
  readonly onInfoPress?: () => void;
}

export interface CheckboxSection {
  /**
   * Without a title the section gets no header, and then its description isn't shown either.
   */
  readonly title?: string;
  readonly description?: string;
  readonly data: readonly CheckboxOption[];
}

interface Props extends PopupProps {
  readonly header: ReactNode;
  readonly accessibilityLabel?: string;
  /** The options to show. Ticked ones that aren't shown stay ticked. */
  readonly sections: readonly CheckboxSection[];
  /**
   * Taken as the draft when the drawer mounts. A later value doesn't alter the ticks, but it is
   * what the draft is compared with.
   */
  readonly selected: readonly string[];
  readonly onSave: (selected: readonly string[]) => void;
  /** Shown in place of the options until they are loaded. Nothing can be saved before. */
  readonly pending?: ReactNode;
}

/** A setting with any number of ticked options, which are saved together. */
export const CheckboxSettings = ({
  header,
  accessibilityLabel,
  sections,
  selected: initial,
  onSave,
  pending,
  open,
  requestClose,
  cancel,
}: Props) => {
  const [selected, setSelected] = useState(initial);
  // Turns true with Save and stays so: later presses return early, and the draft no longer counts
  // as unsaved while the drawer closes.
  const [isSaved, setIsSaved] = useState(false);
  // Compares sorted copies, so order doesn't count. From [a, b], unticking a and ticking it again
  // gives [b, a], which is no change.
  const isChanged = !isDeepEqual(initial.toSorted(), selected.toSorted());
  useUnsaved(isChanged && !isSaved);
  const save = () => {
    if (isSaved) return;
    setIsSaved(true);
    // An unchanged choice closes the drawer without calling onSave, which spares the caller a
    // needless write.
    if (isChanged) onSave(selected);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={cancel} accessibilityLabel={accessibilityLabel}>
      {header}
      <Divider />
      {pending || (
        <>
          <MultiSelect<CheckboxOption>
            sections={sections}
            renderSectionHeader={({ title, description }: CheckboxSection) =>
              title === undefined ? null : (
                <SettingsPanelSectionHeader title={title} description={description} />
              )
            }
            idExtractor={({ id }) => id}
            labelExtractor={({ label }) => label}
            descriptionExtractor={({ description }) => description}
            iconExtractor={({ onInfoPress }) => onInfoPress && { name: "information-outline" }}
            onIconPress={({ onInfoPress }) => onInfoPress?.()}
            selected={selected}
            onChange={setSelected}
          />
          <BottomActionButton buttonText={t("Save")} onPress={save} />
        </>
      )}
    </Drawer>
  );
};
