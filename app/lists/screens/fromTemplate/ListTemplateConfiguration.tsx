/*
 * Shows the form for a new list made from the template that the route names. The starting plan
 * comes from the query string, the template and the people come from a live query, and saving, the
 * check before it and the failure texts come from `useAddList`. The plan is fixed when the form
 * first appears; later answers can change the template and the people but not the plan.
 */
import { useState } from "react";
import { graphql } from "react-relay";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { readMoment } from "../../../items/components/listPlan/moment";
import { useHistory, useLocation, useParams } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import { ConfigurationState } from "../../components/configuration/ConfigurationState";
import { ListConfiguration } from "../../components/configuration/ListConfiguration";
import { OwnPage } from "../../components/OwnPage";
import { useContentLanguages } from "../../components/useContentLanguages";
import type { ListTemplateConfigurationQuery } from "./__generated__/ListTemplateConfigurationQuery.graphql";
import { useAddList } from "./useAddList";

const query = graphql`
  query ListTemplateConfigurationQuery($id: ID, $languageCodes: [String!], $mode: ModeInput!) {
    listTemplate(id: $id) {
      id
      ...ListConfiguration_listTemplate
    }
    people(mode: $mode) {
      id
      ...AssignedToRow_people
    }
  }
`;

/** The path names the usual times of the template, or those suggested after the list before. */
const readPlan = (search: string) => {
  const { dueTime, dueTimeInterval, expireTime, expireTimeInterval } = parseQuery(search);
  // Undefined and null differ here: an undefined expiry becomes one week, while null is passed on
  // as null. For the deadline both end as null, so a path without times gives a list with no
  // deadline that expires after a week.
  const expire = readMoment(expireTime, expireTimeInterval);
  return {
    displayTimestamp: nowInSeconds(),
    deadline: readMoment(dueTime, dueTimeInterval) ?? null,
    expire: expire === undefined ? ([1, "Weeks"] as const) : expire,
    assignedPersonId: null,
  };
};

/** The form for a new list from a template. */
export const ListTemplateConfiguration = () => (
  <OwnPage title={t("Create List")}>
    <NewListForm />
  </OwnPage>
);

const NewListForm = () => {
  const history = useHistory();
  const { id = "" } = useParams<"id">();
  const { search } = useLocation();
  // Reading it once keeps the display time from moving forward with each render, and keeps the
  // starting times if the query string changes.
  const [plan] = useState(() => readPlan(search));
  const answer = useLiveQuery<ListTemplateConfigurationQuery>(query, {
    id,
    languageCodes: useContentLanguages(),
  });
  const data = useLatestAnswer(answer);
  const { addList, ensureCanMakeList, failure } = useAddList(id);
  return (
    <ConfigurationState
      title={t("List Templates")}
      query={answer}
      data={data?.listTemplate}
      empty={t("This template is no longer there")}
    >
      {(template) => (
        <ListConfiguration
          plan={plan}
          listTemplate={template}
          people={data?.people ?? []}
          onBack={() => history.goBack()}
          save={addList}
          ensure={ensureCanMakeList}
          failure={failure}
        />
      )}
    </ConfigurationState>
  );
};
