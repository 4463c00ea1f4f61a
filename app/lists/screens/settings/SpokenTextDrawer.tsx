/*
 * Edits a text in a local draft and hands it back through complete, without storing anything
 * itself. The draft can outlast the sign-in of the admin who began it, so the right to save is
 * checked at the moment of saving and not when the drawer opens.
 */
import { useState } from "react";
import { getAdminsOnly } from "../../../auth/components/AdminNotice";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Button, type PopupProps, Text, TextInput, focusAtOnce } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { useUnsaved } from "../../../components/useUnsaved";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";

interface Props extends PopupProps<{ readonly text: string }> {
  readonly currentValue: string | null;
  readonly lastModifiedDate: number | null;
  readonly lastModifiedPerson: string | null;
}

/** The text that the device speaks after a sound. It stays when the admin is signed out, until another signs in. */
export const SpokenTextDrawer = ({
  currentValue,
  lastModifiedDate,
  lastModifiedPerson,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const ensureAdmin = useEnsureRight(selectIsDeviceAdmin, getAdminsOnly());
  const [text, setText] = useState(currentValue ?? "");
  // Whoever is signed in by now may not be a device admin. When ensureAdmin doesn't agree, nothing
  // is completed and the draft stays for another try.
  const save = async () => {
    if (await ensureAdmin()) complete({ text });
  };
  // A missing text and an empty one count as the same, so a drawer that was opened on null and
  // left untouched has nothing unsaved.
  useUnsaved(text !== (currentValue ?? ""));
  // The line about the last change needs both a name that isn't blank and a date, and is left out
  // if either is missing.
  return (
    <Drawer visible={open} onClose={cancel} accessibilityLabel={t("Spoken text")}>
      <Drawer.Header
        onClose={requestClose}
        rightItem={
          <Button asLink aria-label={t("Save")} onPress={() => void save()}>
            {t("Save")}
          </Button>
        }
      />
      <Drawer.Content>
        <TextInput ref={focusAtOnce} label={t("Spoken text")} value={text} onChangeText={setText} multiline />
        {lastModifiedPerson?.trim() && lastModifiedDate && (
          <Text variant="body2">
            {t("Last changed by %{name} on %{day} at %{time}.", {
              name: lastModifiedPerson,
              day: inTextLanguage(fromSeconds(lastModifiedDate)).format("MMM D, YYYY"),
              time: inTextLanguage(fromSeconds(lastModifiedDate)).format("h:mm A"),
            })}
          </Text>
        )}
      </Drawer.Content>
    </Drawer>
  );
};
