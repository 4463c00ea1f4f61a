/*
 * Lists the task templates from which lists can be made on the fly, and opens the schedules of the
 * one that is pressed. The answer of a live query passes through QueryState, which also gets the
 * text for no templates and the view for a failure, and is then filtered by the search text. The
 * connection state works apart from the query: it adds a notice and disables the rows.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Divider, EmptyState, ROWS_COLUMN, useAppTheme } from "../../../components";
import { Page } from "../../../components/Page";
import { NoticeRow } from "../../../components/settingsRows";
import { matchesSearch } from "../../../core/text/search";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { withId } from "../../../items/navigation/paths";
import { getTexts } from "../../../listEngine/kit/texts";
import { useHistory } from "../../../router";
import { selectIsCutOff } from "../../../state/syncInfo";
import { ListErrorState } from "../../components/ListErrorState";
import { ListTemplateRow } from "../../components/ListTemplateRow";
import { useContentLanguages } from "../../components/useContentLanguages";
import { LISTS_PATH, LISTS_TEMPLATES_PATH } from "../../settingsPaths";
import type { ListTemplatesQuery } from "./__generated__/ListTemplatesQuery.graphql";

/**
 * The server sorts by title. The component passes languageCodes alone, so the required mode has to
 * come from useLiveQuery.
 */
const query = graphql`
  query ListTemplatesQuery($languageCodes: [String!], $mode: ModeInput!) {
    listTemplates(
      filter: { allowsForOnTheFlyListInstances: true, listType: TASK }
      mode: $mode
      sortOrder: { orderBy: "title", orderDirection: "ASC" }
    ) {
      id
      title
      localizedTitles(languageCodes: $languageCodes) {
        languageCode
        localizedText
      }
      subListType
    }
  }
`;

/**
 * The templates whose schedules can be changed. Without a connection they can't be opened, since the server has them.
 */
export const ListTemplates = () => {
  const { colors } = useAppTheme();
  const history = useHistory();
  // Filters what has been read already, so typing needs no new query. The match is on the primary
  // text of a template: OPEN finds Opening kitchen and hides Closing kitchen.
  const [search, setSearch] = useState("");
  const isCutOff = useSelector(selectIsCutOff);
  const answer = useLiveQuery<ListTemplatesQuery>(query, { languageCodes: useContentLanguages() });
  // The FlatList scrolls by itself, so the page must not: inside another vertical scroll view it
  // would lose its windowing. isCutOff goes in as extraData because the rows depend on it and it
  // isn't part of data. The empty text of QueryState is for no templates at all,
  // ListEmptyComponent for a search that matches none.
  return (
    <Page title={t("Templates")} parent={LISTS_PATH} onSearch={setSearch} scrolls={false}>
      <View style={[styles.column, { backgroundColor: colors.surface }]}>
        {isCutOff && (
          <NoticeRow
            icon="cloud-off-outline"
            text={t("Schedules can be opened as soon as there is a connection.")}
          />
        )}
        <QueryState
          query={answer}
          data={answer.data?.listTemplates}
          empty={t("There is no template for which you can plan lists")}
          failed={<ListErrorState onRetry={answer.retry} />}
        >
          {(templates) => (
            <FlatList
              data={templates.filter(({ title, localizedTitles }) =>
                matchesSearch(getTexts(title, localizedTitles).primary, search),
              )}
              extraData={isCutOff}
              keyExtractor={({ id }) => id}
              renderItem={({ item }) => (
                <ListTemplateRow
                  listTemplate={item}
                  disabled={isCutOff}
                  onPress={() => history.push(withId(LISTS_TEMPLATES_PATH, item.id))}
                />
              )}
              ItemSeparatorComponent={Divider}
              keyboardShouldPersistTaps="handled"
              contentContainerStyle={styles.rows}
              ListEmptyComponent={
                <EmptyState mobile icon="magnify" header={t("No template has that name")} />
              }
            />
          )}
        </QueryState>
      </View>
    </Page>
  );
};

/**
 * flex gives the FlatList a bounded height to scroll in, and flexGrow lets its content fill that
 * height when there are few rows or none.
 */
const styles = StyleSheet.create({
  column: { ...ROWS_COLUMN, flex: 1 },
  rows: { flexGrow: 1 },
});
