import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Divider, Heading, IconButton, ROWS_COLUMN, useAppTheme } from "../../../components";
import { KeyboardAvoider } from "../../../components/KeyboardAvoider";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { useHistory, useLeaving, useWayBack } from "../../../router";
import { OwnPage } from "../../components/OwnPage";
import { ItemsBuilder } from "./ItemsBuilder";
import { type ListDraft, getInitialListFromScratch } from "./listDraft";
import { ListSummary } from "./ListSummary";

/** Makes a list without a template. */
export const CreateList = () => (
  <OwnPage title={t("Create List")}>
    <Steps />
  </OwnPage>
);

/** First the list's items, then for whom and when it is. */
const Steps = () => {
  const { colors } = useAppTheme();
  const history = useHistory();
  const [draft, setDraft] = useState(getInitialListFromScratch);
  const [step, setStep] = useState<"items" | "summary">("items");
  const [isArranging, setIsArranging] = useState(false);
  const change = (changes: (current: ListDraft) => Partial<ListDraft>) =>
    setDraft((current) => ({ ...current, ...changes(current) }));

  useUnsaved(draft.items.some(({ promptText }) => promptText !== ""));
  const leave = useLeaving(() => history.goBack());
  const isSummary = step === "summary";
  const goBack = isSummary ? () => setStep("items") : leave;
  useWayBack(goBack);
  return (
    <View style={{ flex: 1, backgroundColor: colors.surface }}>
      <KeyboardAvoider style={styles.column}>
        <View style={styles.header}>
          <IconButton
            key={isSummary ? "back" : "close"}
            iconName={isSummary ? "arrow-left" : "close"}
            accessibilityLabel={isSummary ? t("Back button") : t("Close")}
            onPress={goBack}
          />
          <Heading key={step} takesFocus={isSummary} variant="h5" numberOfLines={2} style={styles.title}>
            {isSummary ? t("List Settings") : t("Create List")}
          </Heading>
          {!isSummary && (
            <Button asLink onPress={() => setIsArranging(!isArranging)}>
              {isArranging ? t("SAVE") : t("EDIT")}
            </Button>
          )}
        </View>
        <Divider />
        {isSummary ? (
          <ListSummary draft={draft} onChange={change} />
        ) : (
          <ItemsBuilder
            items={draft.items}
            isArranging={isArranging}
            onChange={(changeItems) => change(({ items }) => ({ items: changeItems(items) }))}
            onCancel={leave}
            onNext={() => setStep("summary")}
          />
        )}
      </KeyboardAvoider>
    </View>
  );
};

const styles = StyleSheet.create({
  column: { ...ROWS_COLUMN, flex: 1 },
  header: {
    minHeight: 64,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 8,
    paddingHorizontal: 8,
  },
  title: { flex: 1, minWidth: "auto" },
});
