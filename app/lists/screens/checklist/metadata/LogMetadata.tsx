import { graphql, useFragment } from "react-relay";
import { checkIsIconName } from "../../../../components";
import { MetadataGrid, MetadataItem } from "../../../../components/MetadataItem";
import { t } from "../../../../core/translator";
import { AssignedUserBanner } from "../../../../people/AssignedUserBanner";
import { getLastTemperatureText } from "../../../components/processes/temperature";
import type {
  LogMetadata_listInstance$data,
  LogMetadata_listInstance$key,
} from "./__generated__/LogMetadata_listInstance.graphql";
import { DueMetadataItem } from "./DueMetadataItem";
import { TimeMetadataItem } from "./TimeMetadataItem";

const fragment = graphql`
  fragment LogMetadata_listInstance on ListInstance {
    id
    deadlineTimestamp
    assignedPerson {
      id
      firstName
      lastName
      profilePic {
        id
        fileURI
      }
    }
    workflowInstance {
      lastValue
      workflow {
        name
        icon
        unit {
          id
          name
        }
      }
    }
  }
`;

export const LogMetadataContainer = ({
  listInstance,
}: {
  readonly listInstance: LogMetadata_listInstance$key;
}) => <LogMetadata {...useFragment(fragment, listInstance)} />;

interface Props extends Pick<
  LogMetadata_listInstance$data,
  "assignedPerson" | "deadlineTimestamp" | "workflowInstance"
> {
  readonly startTimestamp?: number | null;
}

/** The line below the header of a process. */
const LogMetadata = ({ assignedPerson, deadlineTimestamp, startTimestamp, workflowInstance }: Props) => {
  const { lastValue, workflow } = workflowInstance ?? {};
  return (
    <>
      <AssignedUserBanner assignedPerson={assignedPerson} />
      <MetadataGrid>
        <TimeMetadataItem
          icon="clock-outline"
          headline={t("Started at")}
          timestamp={startTimestamp}
          toastId="STARTED_AT_TOAST"
          toastLabel={t("Started")}
        />
        <DueMetadataItem deadlineTimestamp={deadlineTimestamp} />
        <MetadataItem
          icon="thermometer"
          headline={t("Last temp")}
          value={getLastTemperatureText(lastValue, workflow?.unit?.name)}
        />
        <MetadataItem
          icon={checkIsIconName(workflow?.icon) ? workflow.icon : "sun-snowflake"}
          value={workflow?.name ?? ""}
        />
      </MetadataGrid>
    </>
  );
};
