import { useEffect, useRef, useState } from "react";
import type { TextInputInstance } from "react-native";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { useIsOpener } from "../../auth/useIsOpener";
import { Button, Divider, type PopupProps, TextInput } from "../../components";
import { Drawer } from "../../components/Drawer";
import { mayDiscard, useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { type Commit, type SaveFailure, useSave } from "../../graphql/client";

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  readonly initialBody?: string;
  readonly saveButtonText: string;
  readonly readonly?: boolean;
  /** Rejects where the text could not be saved; it stays in the field then. */
  readonly save: (commit: Commit, body: string) => Promise<void>;
  /** How the log and the person hear that it was not saved. */
  readonly failure: SaveFailure;
}

/** Where the text of a note is written. */
export const NoteDrawer = ({
  title,
  initialBody = "",
  saveButtonText,
  readonly = false,
  save,
  failure,
  open,
  requestClose,
  cancel,
}: Props) => {
  const [body, setBody] = useState(initialBody);
  const isOpener = useIsOpener();
  const { save: onSave, isSaving } = useSave((commit) => save(commit, body), failure);
  const field = useRef<TextInputInstance>(null);
  useEffect(() => field.current?.focus(), []);

  useUnsaved(body.trim() !== initialBody.trim(), () =>
    mayDiscard({
      title: t("Discard this note?"),
      text: t("What you wrote has not been saved."),
      cancelText: t("Keep writing"),
    }),
  );

  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={title}
        onClose={requestClose}
        rightItem={
          isOpener && (
            <Button
              asLink
              loading={isSaving}
              disabled={isSaving || readonly || body.trim() === ""}
              onPress={() => void onSave()}
            >
              {saveButtonText}
            </Button>
          )
        }
      />
      <Divider />
      <Drawer.Content style={CONTENT}>
        {isOpener ? (
          <TextInput
            ref={field}
            label={t("Note")}
            value={body}
            onChangeText={setBody}
            readOnly={readonly}
            multiline
            style={FIELD}
          />
        ) : (
          <LoginFirst icon="lock-outline" header={t("Whoever has begun this note can go on with it.")} />
        )}
      </Drawer.Content>
    </Drawer>
  );
};

const CONTENT = { padding: 16 };
const FIELD = { minHeight: 160, paddingVertical: 12, textAlignVertical: "top" } as const;
