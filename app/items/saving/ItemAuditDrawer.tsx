import { useEffect, useRef, useState } from "react";
import type { TextInputInstance } from "react-native";
import { useAuth } from "../../auth/components/AuthProvider";
import { Button, Divider, type PopupProps, Text, TextInput } from "../../components";
import { Drawer } from "../../components/Drawer";
import { useClosedBy } from "../../components/useClosedBy";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";

const LONGEST_REASON = 300;

interface Props extends PopupProps<{ readonly value: string }> {
  /** Whose answer it is about. People may have gone on since they gave it. */
  readonly itemText: string;
  /** What somebody has typed, or measured, isn't lost by a press beside the question. They may still be typing. */
  readonly isTyped?: boolean;
  /** Closes the question when it is aborted. */
  readonly isOver?: AbortSignal;
}

/** Asks for a reason before another person's answer is changed. An empty one is allowed. */
export const ItemAuditDrawer = ({
  itemText,
  isTyped,
  open,
  requestClose,
  cancel,
  complete,
  isOver,
}: Props) => {
  const [comment, setComment] = useState("");
  const field = useRef<TextInputInstance>(null);
  useEffect(() => field.current?.focus(), []);
  useUnsaved(comment !== "");
  useClosedBy(isOver, cancel);
  const { ensureLoginAsync } = useAuth();
  const save = async () => {
    if (await ensureLoginAsync()) complete({ value: comment });
  };
  return (
    <Drawer visible={open} onClose={cancel} staysWhenPressedBeside={isTyped}>
      <Drawer.Header
        title={t("Reason for change.")}
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={() => void save()}>
            {t("Save")}
          </Button>
        }
      />
      <Divider />
      <Drawer.Content>
        <Text variant="question">{itemText}</Text>
        <TextInput
          ref={field}
          label={t("Reason")}
          value={comment}
          onChangeText={setComment}
          autoCorrect={false}
          multiline
          maxLength={LONGEST_REASON}
        />
      </Drawer.Content>
    </Drawer>
  );
};
