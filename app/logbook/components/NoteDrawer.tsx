import { useEffect, useRef, useState } from "react";
import type { TextInputInstance } from "react-native";
import { Button, Divider, type PopupProps, TextInput, usePromisePortal } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import { type Commit, type SaveFailure, useSave } from "../../graphql/client";
import { DiscardNote } from "./DiscardNote";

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
  const { showPortalAsync } = usePromisePortal();
  const [body, setBody] = useState(initialBody);
  const { save: onSave, isSaving } = useSave((commit) => save(commit, body), failure);
  const field = useRef<TextInputInstance>(null);
  useEffect(() => field.current?.focus(), []);

  const isChanged = body.trim() !== initialBody.trim();
  const mayClose = async () => !isChanged || !(await showPortalAsync(DiscardNote)).cancelled;
  const close = async () => {
    if (await mayClose()) requestClose();
  };

  return (
    <Drawer visible={open} onClose={cancel} canClose={mayClose} disableGestures={isChanged}>
      <Drawer.Header
        title={title}
        onClose={() => void close()}
        rightItem={
          <Button
            asLink
            loading={isSaving}
            disabled={isSaving || readonly || body.trim() === ""}
            onPress={() => void onSave()}
          >
            {saveButtonText}
          </Button>
        }
      />
      <Divider />
      <Drawer.Content style={CONTENT}>
        <TextInput
          ref={field}
          label={t("Note")}
          value={body}
          onChangeText={setBody}
          readOnly={readonly}
          multiline
          style={FIELD}
        />
      </Drawer.Content>
    </Drawer>
  );
};

const CONTENT = { padding: 16 };
const FIELD = { minHeight: 160, paddingVertical: 12, textAlignVertical: "top" } as const;
