import { useState } from "react";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button, type PopupProps, Text, TextInput, focusAtOnce } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { getState } from "../../../core/store/bridge";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";

interface Props extends PopupProps<{ readonly text: string }> {
  readonly currentValue: string | null;
  readonly lastModifiedDate: number | null;
  readonly lastModifiedPerson: string | null;
}

/** What the device says after a sound. The text stays when its admin is signed out, and waits for another. */
export const SpokenTextDrawer = ({
  currentValue,
  lastModifiedDate,
  lastModifiedPerson,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { ensureLoginAsync } = useAuth();
  const [text, setText] = useState(currentValue ?? "");
  const save = async () => {
    if (!(await ensureLoginAsync())) return;
    if (await getState(selectIsDeviceAdmin)) complete({ text });
    else SnackbarManager.show(t("Only device admins are allowed to change these settings."));
  };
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
              day: fromSeconds(lastModifiedDate).format("MMM D, YYYY"),
              time: fromSeconds(lastModifiedDate).format("h:mm A"),
            })}
          </Text>
        )}
      </Drawer.Content>
    </Drawer>
  );
};
