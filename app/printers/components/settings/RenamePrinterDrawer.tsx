/*
 * Lets people edit a printer's name in a drawer and saves it. The typed text lives in local state,
 * and the trimmed form of it is what gets compared and saved. The Save button and the keyboard's
 * submit key both go through rename.
 */
import { useState } from "react";
import { focusAtOnce, type PopupProps, TextInput } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Drawer } from "../../../components/Drawer";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";
import { useChangePrinter } from "../../useChangePrinter";

interface Props extends PopupProps {
  readonly printer: Pick<CommonPrinterData, "id" | "name">;
}

export const RenamePrinterDrawer = ({ printer, open, requestClose, cancel }: Props) => {
  const { save, isSaving } = useChangePrinter({ isTap: false });
  // The stored name is read just once, so an update of the printer doesn't overwrite what is being
  // typed.
  const [text, setText] = useState(printer.name ?? "");
  const name = text.trim();
  // Compares trimmed text: "Bar" with a space after it is no change from "Bar". A missing name
  // equals an empty field, but clearing an existing name is a change.
  const isChanged = name !== (printer.name ?? "");
  useUnsaved(isChanged);
  useIsForAll();
  const rename = async () => {
    // An unchanged name closes the drawer without saving. A save that doesn't succeed leaves it
    // open with the text still there, for another try.
    if (!isChanged || (await save(printer.id, { name }))) requestClose();
  };
  return (
    <Drawer visible={open} onClose={cancel} accessibilityLabel={t("Rename Printer")}>
      <Drawer.Header onClose={requestClose} />
      <Drawer.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Printer name")}
          autoCorrect={false}
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => void rename()}
        />
      </Drawer.Content>
      <BottomActionButton
        color="green"
        buttonText={t("Save")}
        disabled={isSaving}
        onPress={() => void rename()}
      />
    </Drawer>
  );
};
