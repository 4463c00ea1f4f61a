/*
 * Draws the side column of the process screens. A live query reads the active workflows,
 * `processSections` turns them into the entries of the first section, and a second section leads
 * to the history. Below the scrolling part stands the button to create a list of this module.
 */
import { ScrollView } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { SideColumn } from "../../components/SideColumn";
import { t } from "../../core/translator";
import { QueryState, useLiveQuery } from "../../graphql/client";
import { LIST_MODULES } from "../../listEngine/constants";
import { ListCreator } from "../../lists/components/columns/ListCreator";
import { Section } from "../../lists/components/columns/Section";
import { selectSettings } from "../../state/settings/companySettings";
import type { ProcessCategoryColumnQuery } from "./__generated__/ProcessCategoryColumnQuery.graphql";
import { getHistoricalCategories, getTimeTempLogCategories } from "./processSections";

const workflowsQuery = graphql`
  query ProcessCategoryColumnQuery(
    $workflowFilter: WorkflowsFilter!
    $workflowSortOrder: OrderWorkflowsInput
    $mode: ModeInput!
  ) {
    workflows(mode: $mode, filter: $workflowFilter, sortOrder: $workflowSortOrder) {
      id
      name
      inProgressCount
      parent {
        id
      }
    }
  }
`;

/**
 * Kept outside the component, so each drawing passes the same object to the query.
 */
const ACTIVE = {
  workflowFilter: { isActive: true },
  workflowSortOrder: { orderBy: "name", orderDirection: "ASC" },
};

/**
 * Lists the types of processes, with the number in progress of each, and the days whose finished processes can be seen.
 */
export const ProcessCategoryColumn = () => {
  // The history section is made of days, and where a day begins depends on the time zone of the
  // company.
  const { timezone } = useSelector(selectSettings);
  const query = useLiveQuery<ProcessCategoryColumnQuery>(workflowsQuery, ACTIVE);
  // Undefined until there is an answer. The section then gets an empty list, while `QueryState`
  // gets the undefined value and can tell loading or failure from having no processes.
  const workflows = query.data?.workflows;
  return (
    <SideColumn>
      <ScrollView>
        <Section {...getTimeTempLogCategories(workflows ?? [])}>
          <QueryState query={query} data={workflows} failed={t("The processes could not be read")} inline />
        </Section>
        <Section {...getHistoricalCategories(timezone)} />
      </ScrollView>
      <ListCreator listModules={[LIST_MODULES.TimeTemperature]} />
    </SideColumn>
  );
};
