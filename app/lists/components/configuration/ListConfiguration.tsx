/*
 * Reads a list template through its Relay fragment and turns it into the plain template object
 * that ConfigurationForm takes. Every other prop goes through unchanged.
 */
import { graphql, useFragment } from "react-relay";
import { getTexts } from "../../../listEngine/kit/texts";
import { getListIconBySubType } from "../templateIcon";
import type { ListConfiguration_listTemplate$key } from "./__generated__/ListConfiguration_listTemplate.graphql";
import { ConfigurationForm, type FormProps } from "./ConfigurationForm";

/**
 * $languageCodes is not declared here, so a query that includes this fragment has to define it.
 */
const fragment = graphql`
  fragment ListConfiguration_listTemplate on ListTemplate {
    title
    localizedTitles(languageCodes: $languageCodes) {
      languageCode
      localizedText
    }
    subListType
    rolesAssigned {
      id
      name
    }
    notifications {
      id
      assignedRole {
        id
        name
      }
      notificationTypes {
        type
      }
      notificationMethods {
        method
      }
    }
  }
`;

interface Props extends Omit<FormProps, "template"> {
  readonly listTemplate: ListConfiguration_listTemplate$key | null | undefined;
}

export const ListConfiguration = ({ listTemplate, ...form }: Props) => {
  // For a null key useFragment gives null, hence the fallbacks below. The form then gets no roles,
  // which lets everybody be assigned, and an empty array of notifications, which keeps their row
  // visible but disabled, whereas undefined would remove it.
  const template = useFragment(fragment, listTemplate ?? null);
  return (
    <ConfigurationForm
      {...form}
      template={{
        title: getTexts(template?.title, template?.localizedTitles).primary,
        icon: getListIconBySubType(template?.subListType),
        rolesAssigned: template?.rolesAssigned ?? [],
        notifications: template?.notifications ?? [],
      }}
    />
  );
};
