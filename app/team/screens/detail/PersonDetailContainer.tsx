import { useState } from "react";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { useHistory, useParams } from "../../../router";
import { PEOPLE_ROOT } from "../../../router/paths";
import type { PersonDetailQuery } from "./__generated__/PersonDetailQuery.graphql";
import { DetailHeader } from "./DetailHeader";
import { personDetailQuery } from "./PersonDetail";
import { PersonPane } from "./PersonPane";
import { PersonRecord } from "./PersonRecord";

export const PersonDetailContainer = () => {
  const history = useHistory();
  const { id = "" } = useParams<"id">();
  // While the record slides out, somebody may go on to another area.
  const goBack = () => history.location.pathname.startsWith(PEOPLE_ROOT) && history.goUp(PEOPLE_ROOT);
  return (
    <PersonPane id={id} onClosed={goBack}>
      {/* The key makes a new form for each person, so that no text gets into another record. */}
      {(close) => <PersonDetail key={id} id={id} close={close} />}
    </PersonPane>
  );
};

interface Props {
  readonly id: string;
  readonly close: () => void;
}

const PersonDetail = ({ id, close }: Props) => {
  const query = useLiveQuery<PersonDetailQuery>(personDetailQuery, { id });
  const { person, roles, mobileCarriers } = useLatestAnswer(query) ?? {};
  // Shows the record of a deleted person unchanged while it slides out.
  const [isClosing, setIsClosing] = useState(false);
  const closeRecord = () => {
    setIsClosing(true);
    close();
  };
  if (person && (person.isActive || isClosing))
    return (
      <PersonRecord
        person={person}
        roles={roles ?? []}
        mobileCarriers={mobileCarriers ?? []}
        close={closeRecord}
      />
    );
  return (
    <>
      <DetailHeader close={close} />
      <QueryState query={query} data={null} empty={t("This person is not at this location any more.")} />
    </>
  );
};
