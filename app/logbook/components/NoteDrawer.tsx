import { useEffect, useRef } from "react";
import type { TextInputInstance } from "react-native";
import { Button, Divider, type PopupProps, TextInput } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  readonly body: string;
  readonly onChangeText: (body: string) => void;
  readonly saveButtonText: string;
  readonly isSaving: boolean;
  readonly readonly?: boolean;
  readonly onSave: () => void;
}

/** Where the text of a note is written. */
export const NoteDrawer = ({
  title,
  body,
  onChangeText,
  saveButtonText,
  isSaving,
  readonly = false,
  onSave,
  open,
  requestClose,
  cancel,
}: Props) => {
  const field = useRef<TextInputInstance>(null);
  useEffect(() => field.current?.focus(), []);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={title}
        onClose={requestClose}
        rightItem={
          <Button
            asLink
            loading={isSaving}
            disabled={isSaving || readonly || body.trim() === ""}
            onPress={onSave}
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
          onChangeText={onChangeText}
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
