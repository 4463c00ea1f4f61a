import { memo } from "react";
import { graphql, useFragment } from "react-relay";
import { useTranslationListener } from "../../../../components";
import { MetadataGrid } from "../../../../components/MetadataItem";
import { t } from "../../../../core/translator";
import type { ItemResultRecord } from "../../../../items/components/records/itemResultRecord";
import { AssignedUserBanner } from "../../../../people/AssignedUserBanner";
import type { ListMetadata_listInstance$key } from "./__generated__/ListMetadata_listInstance.graphql";
import { DueMetadataItem } from "./DueMetadataItem";
import { ScoringMetadataItem } from "./ScoringMetadataItem";
import { TimeMetadataItem } from "./TimeMetadataItem";

const fragment = graphql`
  fragment ListMetadata_listInstance on ListInstance {
    displayTimestamp
    deadlineTimestamp
    expireTimestamp
    assignedPerson {
      id
      firstName
      lastName
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
    }
    shouldUseForScoring
    ...ScoringMetadataItem_listInstance
  }
`;

interface Props {
  readonly listInstance: ListMetadata_listInstance$key;
  readonly getItemResults: () => readonly ItemResultRecord[];
}

/** The line below the header: for whom the list is, and its times. */
export const ListMetadata = memo(({ listInstance, getItemResults }: Props) => {
  useTranslationListener();
  const list = useFragment(fragment, listInstance);
  return (
    <>
      <AssignedUserBanner assignedPerson={list.assignedPerson} />
      <MetadataGrid>
        <TimeMetadataItem
          icon="clock-outline"
          headline={t("Displayed")}
          timestamp={list.displayTimestamp}
          toastId="DISPLAY_TOAST"
        />
        <DueMetadataItem deadlineTimestamp={list.deadlineTimestamp} />
        <TimeMetadataItem
          icon="clipboard-off-outline"
          headline={t("Expires")}
          timestamp={list.expireTimestamp}
          toastId="EXPIRES_TOAST"
        />
        {list.shouldUseForScoring && (
          <ScoringMetadataItem listInstance={list} getItemResults={getItemResults} />
        )}
      </MetadataGrid>
    </>
  );
});
