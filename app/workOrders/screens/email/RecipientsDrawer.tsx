/*
 * Lets a person tick known addresses and add new ones, then hands both the full list and the
 * ticked part to whoever opened the drawer. The two lists sit in one state object, so adding an
 * address changes them together. Saving only marks the drawer as saved and asks it to close; the
 * result is handed over in onClose, by then with the latest state. Meanwhile an effect tells the
 * page whether a choice has begun.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Divider, type PopupProps, TextInput } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { MultiSelect } from "../../../components/MultiSelect";
import { useKeptOpen, useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";

interface Recipients {
  /** All addresses to choose from. */
  readonly emailOptions: readonly string[];
  readonly selectedEmails: readonly string[];
}

interface Props extends PopupProps<Recipients> {
  readonly emails: readonly string[];
  readonly emailOptions: readonly string[];
  /** Tells the page whether it has to wait for what somebody has begun to choose. */
  readonly setIsChoosing: (isChoosing: boolean) => void;
}

/**
 * Serves as id and as label, so an address must not appear twice among the options.
 */
const valueExtractor = ({ value }: { readonly value: string }): string => value;

/** Chooses the recipients of an e-mail, among earlier ones and newly typed ones. */
export const RecipientsDrawer = ({
  emails,
  emailOptions,
  setIsChoosing,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const [text, setText] = useState("");
  // Starts with the very arrays from the props. The comparisons below rely on this, since they
  // compare references and not contents.
  const [recipients, setRecipients] = useState<Recipients>({ emailOptions, selectedEmails: emails });
  const [isSaved, setIsSaved] = useState(false);
  // Adding an address builds a new options array, so this stays true after the text field has been
  // cleared.
  const hasTyped = text !== "" || recipients.emailOptions !== emailOptions;
  // Also true when a tick was set and removed again, because every change brings a new array.
  const hasChosen = recipients.selectedEmails !== emails;
  useUnsaved(hasTyped);
  useKeptOpen(hasChosen);
  // The cleanup runs when the drawer is unmounted too. Without it the page would go on believing
  // that a choice is under way and would treat itself as unsaved.
  useEffect(() => {
    setIsChoosing(hasTyped || hasChosen);
    return () => setIsChoosing(false);
  }, [setIsChoosing, hasTyped, hasChosen]);

  // Blank text can't be added, nor can an address that is already listed. Spaces around it don't
  // count in this comparison.
  const canAdd = text.trim() !== "" && !recipients.emailOptions.includes(text.trim());
  // Puts the new address at the front of both lists, so it is ticked at once. The check is
  // repeated here because the Enter key and save call this without going through the disabled
  // button.
  const add = () => {
    if (!canAdd) return;
    setRecipients({
      emailOptions: [text, ...recipients.emailOptions],
      selectedEmails: [text, ...recipients.selectedEmails],
    });
    setText("");
  };
  // Does not call complete itself: the state set by add is visible only from the next render on,
  // so recipients would still lack the address just added. Setting isSaved lets onClose hand over
  // the new state, while closing in any other way leads to cancel.
  const save = () => {
    // Adds an address that was typed, but not added before saving.
    add();
    setIsSaved(true);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (isSaved ? complete(recipients) : cancel())}>
      <Drawer.Header title={t("Select recipients")} onClose={requestClose} />
      <Divider />
      <View style={styles.entry}>
        <TextInput
          label={t("Email address")}
          aria-label={t("Email address text input")}
          placeholder={t("Enter email address")}
          inputMode="email"
          autoCapitalize="none"
          autoCorrect={false}
          value={text}
          onChangeText={setText}
          submitBehavior="submit"
          onSubmitEditing={add}
          right={
            <Button asLink disabled={!canAdd} onPress={add}>
              {t("Add")}
            </Button>
          }
        />
      </View>
      <MultiSelect
        data={recipients.emailOptions.map((value) => ({ value }))}
        idExtractor={valueExtractor}
        labelExtractor={valueExtractor}
        selected={recipients.selectedEmails}
        onChange={(selectedEmails) => setRecipients({ ...recipients, selectedEmails })}
      />
      <Drawer.FooterButton text={t("Save")} onPress={save} />
    </Drawer>
  );
};

const styles = StyleSheet.create({ entry: { padding: 16 } });
