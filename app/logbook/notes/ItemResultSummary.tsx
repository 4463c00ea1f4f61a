import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Button, Icon, Loader, Text } from "../../components";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../components/theme";
import { getFullName } from "../../core/text/names";
import { fromSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { QueryState, useQuery } from "../../graphql/client";
import { getAnswerText } from "../../listEngine/itemTypeConfig";
import { createListInstanceHeaderText, getTexts } from "../../listEngine/kit/texts";
import { selectCurrentLanguages } from "../../state/i18n";
import type {
  ItemResultSummary_online_Query,
  ItemResultSummary_online_Query$data,
} from "./__generated__/ItemResultSummary_online_Query.graphql";

const query = graphql`
  query ItemResultSummary_online_Query($id: ID!, $languageCodes: [String!]) {
    itemResult(id: $id) {
      ...summarisedItem_itemResult @relay(mask: false)
      itemTemplate {
        localizedTexts(languageCodes: $languageCodes) {
          languageCode
          localizedText
        }
      }
      listInstance {
        instanceTitle
        listTemplate {
          title
          localizedTitles(languageCodes: $languageCodes) {
            languageCode
            localizedText
          }
        }
      }
    }
  }
`;

/** The answer to which a note belongs. It comes from the server, and the note is shown without waiting for it. */
export const ItemResultSummary = ({ itemResultId }: { readonly itemResultId: string }) => {
  const languageCodes = useSelector(selectCurrentLanguages);
  const result = useQuery<ItemResultSummary_online_Query>(query, { id: itemResultId, languageCodes });
  return (
    <QueryState
      query={result}
      data={result.data?.itemResult}
      needsConnection
      loading={
        <View style={LOADING}>
          <Loader delay={100} size="small" />
        </View>
      }
      offline={
        <NoPreview
          reason={t("You’re offline. The list item will display when you've connected to the internet.")}
          onRetry={result.retry}
        />
      }
      failed={
        <NoPreview
          reason={t("Something went wrong. The list item was not able to be displayed.")}
          onRetry={result.retry}
        />
      }
      empty={<NoPreview reason={t("This item can only be previewed by authorized users.")} />}
    >
      {(item) => <Summary item={item} />}
    </QueryState>
  );
};

type Item = NonNullable<ItemResultSummary_online_Query$data["itemResult"]>;

const Summary = ({ item }: { readonly item: Item }) => {
  const styles = useDynamicStyleSheet(sheet);
  const { completionTimestamp, itemTemplate, listInstance, person } = item;
  const template = listInstance?.listTemplate;
  const title = getTexts(template?.title, template?.localizedTitles).primary;
  return (
    <View style={styles.card}>
      <Text variant="subtitle1" style={styles.title}>
        {createListInstanceHeaderText(listInstance?.instanceTitle, title)}
      </Text>
      <View style={styles.item}>
        <Text>{getTexts(itemTemplate?.text, itemTemplate?.localizedTexts).primary}</Text>
        <Text variant="body2" style={styles.muted}>
          {completionTimestamp
            ? fromSeconds(completionTimestamp).format("MMM DD, YYYY [@] h:mm A")
            : t("Incomplete")}
        </Text>
        {Boolean(completionTimestamp) && (
          <Text variant="subtitle1" style={styles.muted}>
            <Text variant="subtitle1" style={styles.value}>
              {getAnswerText(itemTemplate?.type, item)}
            </Text>
            {` | ${person ? getFullName(person) : t("System Value")}`}
          </Text>
        )}
      </View>
    </View>
  );
};

interface NoPreviewProps {
  readonly reason: string;
  readonly onRetry?: () => void;
}

const NoPreview = ({ reason, onRetry }: NoPreviewProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.empty}>
      <Icon name="clipboard-off-outline" size={36} color={colors.textMuted} />
      <View style={styles.texts}>
        <Text variant="subtitle2">{t("Unable to load preview.")}</Text>
        <Text variant="caption" style={styles.muted}>
          {reason}
        </Text>
      </View>
      {onRetry && (
        <Button asLink onPress={onRetry}>
          {t("Retry")}
        </Button>
      )}
    </View>
  );
};

/** Keeps room for the answer, so that nothing moves away under a finger when it comes. */
const LOADING = { minHeight: 150 };

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      overflow: "hidden",
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    title: {
      paddingHorizontal: 16,
      paddingVertical: 12,
      color: colors.white1,
      backgroundColor: colors.blue500,
    },
    item: { gap: 4, paddingHorizontal: 16, paddingVertical: 12 },
    muted: { color: colors.textMuted },
    value: { color: colors.primary },
    empty: { flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: 8 },
    texts: { flex: 1, minWidth: 0 },
  });
