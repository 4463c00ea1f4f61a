/*
 * Lets a person browse list templates by folder or search them by title, and leads on to the form
 * for the chosen one. One live query brings all templates and folders, and the folder level and
 * the search are applied on the device, so moving between folders changes local state and not the
 * route. The open folder and the search text are the shared state: they decide the rows, the
 * header and what going back means. Choosing a template puts its usual times into the path, from
 * which the next screen reads them.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Divider, EmptyState, Icon, ListItem, ROWS_COLUMN, useAppTheme } from "../../../components";
import { FAB } from "../../../components/FAB";
import { t } from "../../../core/translator";
import { SubListType } from "../../../database/entities/lists";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import {
  CREATE,
  injectAdditionalParams,
  LIST_TEMPLATE_CONFIGURATION,
  withId,
} from "../../../items/navigation/paths";
import { useListMode } from "../../../items/navigation/useListMode";
import { useHistory, useWayBack } from "../../../router";
import { isFeatureEnabled, selectFeatureToggleEnabled } from "../../../state/featureToggles";
import { ListErrorState } from "../../components/ListErrorState";
import { ListTemplateRow } from "../../components/ListTemplateRow";
import { ListTemplatesHeader } from "../../components/ListTemplatesHeader";
import { OwnPage } from "../../components/OwnPage";
import { useContentLanguages } from "../../components/useContentLanguages";
import type { AddListQuery, AddListQuery$data } from "./__generated__/AddListQuery.graphql";
import { getFolderContent } from "./templateFolders";

const query = graphql`
  query AddListQuery($languageCodes: [String!], $mode: ModeInput!) {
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
      defaultAdHocDueDuration
      defaultAdHocDueDurationInterval
      defaultAdHocExpirationDuration
      defaultAdHocExpirationDurationInterval
      listFolder {
        id
      }
    }
    listFolders(
      filter: { isActive: true }
      mode: $mode
      sortOrder: { orderBy: "name", orderDirection: "ASC" }
    ) {
      id
      name
      parentListFolder {
        id
      }
    }
  }
`;

type Template = NonNullable<AddListQuery$data["listTemplates"]>[number];

const selectHasFolders = isFeatureEnabled(
  "MOBILE_DISABLE_LIST_FOLDERS",
  "MOBILE_DISABLE_LIST_FOLDERS_OVERRIDE",
);
const selectHasAudits = selectFeatureToggleEnabled("SHOW_AUDITS");

/** The templates from which the person may make a list now, by folder. */
export const AddList = () => (
  <OwnPage title={t("List Templates")}>
    <TemplateChoice />
  </OwnPage>
);

const TemplateChoice = () => {
  const { colors } = useAppTheme();
  const history = useHistory();
  const mode = useListMode();
  const hasFolders = useSelector(selectHasFolders);
  const hasAudits = useSelector(selectHasAudits);
  // Null stands for the top level.
  const [folderId, setFolderId] = useState<string | null>(null);
  // Null means that the search is closed, while an empty string means that it is open with nothing
  // typed yet. Going back depends on this difference.
  const [search, setSearch] = useState<string | null>(null);
  const answer = useLiveQuery<AddListQuery>(query, { languageCodes: useContentLanguages() });

  // With folders switched off the array is empty, so no folder can be open and the content is
  // asked for at the top level.
  const folders = hasFolders ? (answer.data?.listFolders ?? []) : [];
  // Looked up anew on each render: if the open folder drops out of a later answer, this is
  // undefined and the top level is shown instead of a folder that is gone.
  const openFolder = folders.find(({ id }) => id === folderId);
  // Undoes one step at a time: first the search, then one folder level, and only then the screen.
  // From a search inside a subfolder it takes one call to close the search, one to reach the
  // parent, one to reach the top level and one to leave.
  const leave = () => {
    if (search !== null) setSearch(null);
    else if (openFolder) setFolderId(openFolder.parentListFolder?.id ?? null);
    else history.goBack();
  };
  // The way back of the router takes the same steps as the header buttons.
  useWayBack(leave);

  // The template's durations travel as query parameters, for example 2 and HOUR as
  // `dueTime=2&dueTimeInterval=HOUR`, next to the parameters that the present location already
  // has.
  const configure = (template: Template) => {
    const path = injectAdditionalParams({
      path: withId(LIST_TEMPLATE_CONFIGURATION, template.id),
      search: history.location.search,
      queryParams: {
        dueTime: template.defaultAdHocDueDuration,
        dueTimeInterval: template.defaultAdHocDueDurationInterval,
        expireTime: template.defaultAdHocExpirationDuration,
        expireTimeInterval: template.defaultAdHocExpirationDurationInterval,
        mode,
      },
    });
    history.push(path);
  };
  const renderContent = (offered: readonly Template[]) => {
    // Audits are dropped before the folders are filled, so a folder that holds nothing but audits
    // is judged without them when its icon is chosen.
    const templates = offered.filter(({ subListType }) => hasAudits || subListType !== SubListType.Audit);
    const shown = getFolderContent({ folders, templates }, openFolder?.id ?? null, search ?? "");
    // Folders come before templates, and both become the same shape of key and finished row, so
    // that one list can draw them. The ids serve as keys.
    const rows = [
      ...shown.folders.map(({ folder, isEmpty }) => ({
        key: folder.id,
        row: (
          <ListItem
            title={folder.name ?? ""}
            left={
              <View testID={isEmpty ? "list-empty-folder-icon" : "list-folder-icon"}>
                <Icon
                  name={isEmpty ? "folder-outline" : "folder"}
                  color={isEmpty ? colors.textMuted : colors.primary}
                />
              </View>
            }
            onPress={() => setFolderId(folder.id)}
          />
        ),
      })),
      ...shown.templates.map((template) => ({
        key: template.id,
        row: <ListTemplateRow listTemplate={template} onPress={() => configure(template)} />,
      })),
    ];
    // The list's own empty state covers an empty folder or a search without a match, and the text
    // tells the two apart. An open search with nothing typed counts as no search here.
    return (
      <FlatList
        data={rows}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => item.row}
        ItemSeparatorComponent={Divider}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.rows}
        ListEmptyComponent={
          <EmptyState
            mobile
            icon={search ? "magnify" : "folder-outline"}
            header={search ? t("No template has that name") : t("There are no templates here")}
          />
        }
      />
    );
  };
  // The header gets a back action only when there is a search or a folder to leave; at the top
  // level closing is the one way out. The button for a list without a template stands outside the
  // query state, so it does not depend on the templates having been read.
  return (
    <View style={[styles.screen, { backgroundColor: colors.surface }]}>
      <View style={styles.column}>
        <ListTemplatesHeader
          title={openFolder?.name ?? t("List Templates")}
          search={search}
          onSearch={setSearch}
          onBack={openFolder || search !== null ? leave : undefined}
          onClose={leave}
        />
        <QueryState
          query={answer}
          // Waits for the folders too: without them, the templates inside would be missing.
          data={answer.data?.listFolders && answer.data.listTemplates}
          empty={t("There is no template from which you can make a list")}
          failed={<ListErrorState onRetry={answer.retry} />}
        >
          {renderContent}
        </QueryState>
        <FAB
          icon="plus"
          position="bottom-right"
          accessibilityLabel={t("Create a list without a template")}
          onPress={() => history.push(`${CREATE}?mode=${mode}`)}
        />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1 },
  column: { ...ROWS_COLUMN, flex: 1 },
  // The last row can be scrolled out from below the button.
  rows: { flexGrow: 1, paddingBottom: 88 },
});
