import { type Named, getFullName as getGivenName } from "../core/text/names";
import { t } from "../core/translator";

interface Pictured {
  readonly profilePic?: { readonly fileURI?: string | null } | null;
}

/** Notes and orders outlive the people who wrote them. */
export const getFullName = (person: Named | null | undefined): string =>
  person ? getGivenName(person) : t("Inactive Person");

export const getProfilePicturePath = (person: Pictured | null | undefined): string | null =>
  person?.profilePic?.fileURI ?? null;
