import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Divider, Text, useAppTheme } from "../../../components";
import { rescueFocus } from "../../../components/focus";
import { ReorderableList } from "../../../components/ReorderableList";
import { t } from "../../../core/translator";
import { ItemRow } from "./ItemRow";
import { ItemTypePicker } from "./ItemTypePicker";
import { changeItem, deleteItem, type DraftItem, newItem } from "./listDraft";

interface Props {
  readonly items: readonly DraftItem[];
  /** Rows show handles for moving them. */
  readonly isArranging: boolean;
  readonly onChange: (change: (items: readonly DraftItem[]) => readonly DraftItem[]) => void;
  readonly onCancel: () => void;
  readonly onNext: () => void;
}

export const ItemsBuilder = ({ items, isArranging, onChange, onCancel, onNext }: Props) => {
  const { colors } = useAppTheme();
  /** The first item without a text, set when somebody wants to go on. */
  const [missing, setMissing] = useState<DraftItem | null>(null);
  const [retypedId, setRetypedId] = useState<string | null>(null);
  const retyped = items.find(({ id }) => id === retypedId);

  // A deleted row takes the focus with it, so the focus is set anew.
  useEffect(() => rescueFocus(), [items.length]);

  const add = () => onChange((current) => [...current, newItem()]);
  const next = () => {
    const empty = items.find(({ promptText }) => promptText === "");
    setMissing(empty ? { ...empty } : null);
    if (!empty) onNext();
  };
  return (
    <>
      {missing && (
        <View style={[styles.notice, { backgroundColor: colors.redA1 }]}>
          <Text role="alert" style={{ color: colors.error }}>
            {t("All fields must be filled out to continue")}
          </Text>
        </View>
      )}
      <ReorderableList
        items={items}
        getName={({ promptText }, place) => promptText || t("Item %{number}", { number: place + 1 })}
        onReorder={(ordered) => onChange(() => ordered)}
        renderRow={(item, handle, place) => (
          <ItemRow
            item={item}
            name={t("Item %{number}", { number: place + 1 })}
            isWrong={missing !== null && item.promptText === ""}
            wanted={missing?.id === item.id ? missing : null}
            handle={isArranging ? handle : null}
            onChangeText={(promptText) => onChange((current) => changeItem(current, item.id, { promptText }))}
            onSubmit={place === items.length - 1 ? add : undefined}
            onChooseType={() => setRetypedId(item.id)}
            onDelete={
              items.length > 1 ? () => onChange((current) => deleteItem(current, item.id)) : undefined
            }
          />
        )}
        footer={
          <Button asLink icon="plus" size="large" onPress={add} style={styles.add}>
            {t("Add item")}
          </Button>
        }
        contentContainerStyle={styles.rows}
      />
      <Divider />
      <View style={styles.actions}>
        <Button asLink size="large" aria-label={t("Cancel Button")} onPress={onCancel}>
          {t("CANCEL")}
        </Button>
        <Button size="large" aria-label={t("Next Button")} onPress={next}>
          {t("NEXT")}
        </Button>
      </View>
      {retyped && (
        <ItemTypePicker
          selected={retyped.type}
          onChange={(type) => {
            onChange((current) => changeItem(current, retyped.id, { type }));
            setRetypedId(null);
          }}
          onClose={() => setRetypedId(null)}
        />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  notice: { paddingHorizontal: 16, paddingVertical: 12 },
  rows: { padding: 16, paddingBottom: 64 },
  add: { alignSelf: "flex-start" },
  actions: { flexDirection: "row", justifyContent: "flex-end", gap: 16, padding: 12 },
});
