import { FlatList, StyleSheet, View } from "react-native";
import { Heading, Icon, IconButton, Text } from "../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { getFullName, type Named } from "../../../core/text/names";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { ActionButton } from "../../../items/components/correctiveAction/ActionButton";
import { ItemResult } from "../../../items/components/item/ItemResult";
import type { ItemResultRecord } from "../../../items/components/records/itemResultRecord";
import type { ListInstanceRecord } from "../../../items/components/records/listInstanceRecord";
import { getItemIcon } from "../../../listEngine/itemTypeConfig";
import { getTexts } from "../../../listEngine/kit/texts";
import { useWayBack } from "../../../router";

/** One answer to an item: the present one, or an earlier one that somebody has changed. */
export interface AuditEntry {
  readonly answer: ItemResultRecord;
  readonly correctiveAction?: {
    readonly id: string;
    readonly isRequired: boolean;
    readonly isComplete: boolean;
  };
  readonly change?: {
    readonly person?: Named | null;
    readonly timestamp?: number | null;
    readonly comment?: string | null;
  };
  /** The answer arrived after its list had been submitted, so it never counted. */
  readonly isLate?: boolean;
}

interface Props {
  /** The present answer, then the earlier ones, the latest first. */
  readonly entries: readonly AuditEntry[];
  readonly listInstance?: ListInstanceRecord;
  readonly isOfWorkOrder?: boolean;
  readonly goBack: () => void;
  readonly goToListInstance: (listInstanceId: string) => void;
}

export const ItemAuditDisplay = ({ entries, goBack, ...rest }: Props) => (
  <FlatList
    data={entries}
    keyExtractor={itemAuditKeyExtractor}
    ListHeaderComponent={<Header itemResult={entries[0]?.answer} onBackPress={goBack} />}
    renderItem={({ item, index }) => (
      <ItemAudit entry={item} index={index} number={entries.length - index} {...rest} />
    )}
    initialNumToRender={6}
    maxToRenderPerBatch={6}
    windowSize={11}
    automaticallyAdjustKeyboardInsets
    style={styles.fill}
  />
);

const itemAuditKeyExtractor = ({ answer }: AuditEntry): string => answer.id;

interface HeaderProps {
  readonly itemResult?: ItemResultRecord;
  readonly onBackPress: () => void;
}

const Header = ({ itemResult, onBackPress }: HeaderProps) => {
  const { type, text, localizedTexts } = itemResult?.itemTemplate ?? {};
  useWayBack(onBackPress);
  const icon = getItemIcon(type);
  return (
    <View style={styles.header}>
      <IconButton iconName="arrow-left" accessibilityLabel={t("Go back")} onPress={onBackPress} />
      {icon && <Icon name={icon} />}
      <Heading variant="subtitle1" style={styles.fill}>
        {getTexts(text, localizedTexts).primary}
      </Heading>
    </View>
  );
};

interface AuditProps extends Omit<Props, "entries" | "goBack"> {
  readonly entry: AuditEntry;
  readonly index: number;
  readonly number: number;
}

const ItemAudit = ({
  entry,
  index,
  number,
  listInstance,
  isOfWorkOrder = false,
  goToListInstance,
}: AuditProps) => {
  const bandStyles = useDynamicStyleSheet(bandSheet);
  const { answer, correctiveAction, change, isLate } = entry;
  const { itemTemplate } = answer;
  if (!itemTemplate) return null;
  return (
    <View>
      <View style={bandStyles.band}>
        <Text variant="subtitle2" style={bandStyles.text}>
          {index === 0 ? t("Current Result") : t("Previous Result #%{number}", { number })}
        </Text>
      </View>
      <ItemResult
        itemResult={answer}
        itemTemplate={itemTemplate}
        itemType={itemTemplate.type}
        listInstance={listInstance}
        index={index}
        isReadOnly
      >
        {isLate && (
          <Text variant="body2" style={styles.change}>
            {isOfWorkOrder
              ? t("The work order was closed without this answer.")
              : t("The list was submitted without this answer.")}
          </Text>
        )}
        {change && !isLate && <Change {...change} />}
        {correctiveAction && (
          <ActionButton
            isRequired={correctiveAction.isRequired}
            isComplete={correctiveAction.isComplete}
            onPress={() => goToListInstance(correctiveAction.id)}
          />
        )}
      </ItemResult>
    </View>
  );
};

/** Who replaced the answer, when, and why. */
const Change = ({ person, timestamp, comment }: NonNullable<AuditEntry["change"]>) => {
  const time = timestamp ? inTextLanguage(fromSeconds(timestamp)).format("MMM D, YYYY h:mm a") : "";
  const name = getFullName(person);
  return (
    <View style={styles.change}>
      <Text variant="body2">
        {name ? t("Changed by %{name}, %{time}", { name, time }) : t("Changed %{time}", { time })}
      </Text>
      {Boolean(comment?.trim()) && <Text variant="body2">{comment}</Text>}
    </View>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { minHeight: 64, flexDirection: "row", alignItems: "center", gap: 12, paddingRight: 16 },
  change: { paddingBottom: 12 },
});

const bandSheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    band: { paddingHorizontal: 16, paddingVertical: 6, backgroundColor: colors.black4 },
    text: { color: colors.white1 },
  });
