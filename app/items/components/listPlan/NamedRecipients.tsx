/*
 * Picks the row that belongs to the choice and reports just the field which that row edits, so the
 * other fields of the recipients are left alone.
 */
import { t } from "../../../core/translator";
import { AssignPersonOptions } from "./AssignPersonOptions";
import { AssignRoleOptions } from "./AssignRoleOptions";
import type { Recipients } from "./recipients";

interface Props {
  readonly recipients: Recipients;
  readonly onChange: (changes: Partial<Recipients>) => void;
}

/** The row for the person or the roles, when a list is only for these. */
export const NamedRecipients = ({ recipients, onChange }: Props) => {
  const { choice, personId, roleIds } = recipients;
  if (choice === "specificPerson")
    return <AssignPersonOptions selected={personId} onChange={(id) => onChange({ personId: id })} />;
  // For `anybody` and `onlyMe` this is `false`, which React renders as nothing.
  return (
    choice === "specificRoles" && (
      <AssignRoleOptions
        label={t("Roles")}
        selected={roleIds}
        onChange={(ids) => onChange({ roleIds: ids })}
      />
    )
  );
};
