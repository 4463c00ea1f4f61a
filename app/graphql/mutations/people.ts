import { GraphQLError } from "graphql";
import { graphql } from "relay-runtime";
import { FILE_TYPES } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import type { RowOf } from "../../database";
import type { Person } from "../../database/entities/people";
import { type Keep, saveWithFiles } from "../../database/withCapturedFiles";
import type { TypeMapping } from "../execution/mapping";
import { enums } from "../types/enums";
import { peopleTypes } from "../types/people";
import { getMutationResolver, type MutationResolver, requireId, requirePerson } from "./mutation";
import { readBack } from "./readBack";

export interface ProfilePicInput {
  readonly profilePic?: string | null;
  readonly profilePicThumbnail?: string | null;
}

interface UpdatePersonInput extends ProfilePicInput {
  readonly id: string;
  readonly phoneNumber?: string | null;
  readonly mobileCarrierId?: string | null;
  readonly email?: string | null;
  readonly roleIds?: readonly string[] | null;
  readonly schedulingEmail?: boolean | null;
  readonly schedulingSMS?: boolean | null;
  readonly schedulingPush?: boolean | null;
}

/** Fields as the schema names them become the columns that they read. */
const mapFieldsToSqlColumns = (values: object, { fields }: TypeMapping): Readonly<Record<string, unknown>> =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => {
      const field = fields[name];
      return [
        field?.kind === "column" ? field.column : name,
        typeof value === "boolean" ? Number(value) : value,
      ];
    }),
  );

const { EMAIL, SMS, PUSH } = enums.NotificationMethodEnum;

const setNotificationMethod = (bits: number, method: number): number => bits | method;
const unsetNotificationMethod = (bits: number, method: number): number => bits & ~method;

/** The person's ways of being notified, with what the input says of each. Undefined where it says nothing. */
function notificationMethods(current: number, input: UpdatePersonInput): number | undefined {
  const wishes = [
    [EMAIL, input.schedulingEmail],
    [SMS, input.schedulingSMS],
    [PUSH, input.schedulingPush],
  ] as const;
  const given = wishes.filter(([, isWanted]) => isWanted != null);
  if (given.length === 0) return undefined;
  return given.reduce(
    (bits, [method, isWanted]) =>
      isWanted ? setNotificationMethod(bits, method) : unsetNotificationMethod(bits, method),
    current,
  );
}

/** Gives the id of the person's new picture, if there is one. */
export const keepProfilePic = async (
  keep: Keep,
  { profilePic: path, profilePicThumbnail: thumbnailPath }: ProfilePicInput,
  personId: string,
): Promise<string | undefined> =>
  path ? (await keep({ path, thumbnailPath, type: FILE_TYPES.EMPLOYEE_PHOTO, personId })).id : undefined;

/** What the screens that change people read back. */
export const CHANGED_PERSON = graphql`
  query peopleChangedPersonQuery($id: ID!) {
    person(id: $id) {
      id
      firstName
      lastName
      pin
      language
      preferredLanguage
      lastLoginTimestamp
      isActive
      schedulingEmail
      schedulingSMS
      schedulingPush
      phoneNumbers {
        id
        number
        isPrimary
        carrier {
          id
          name
          displayName
        }
      }
      emails {
        id
        email
        isPrimary
      }
      roles {
        id
        name
      }
      profilePic {
        id
        fileURI
      }
    }
  }
`;

const FAVORITES = graphql`
  query peopleFavoritesQuery($id: ID!) {
    person(id: $id) {
      id
      favoriteFiles {
        id
        name
        fileURI
        html
        fileExtension
        isActive
        thumbnail {
          id
          fileURI
        }
      }
    }
  }
`;

const updatePerson = getMutationResolver<UpdatePersonInput>(async (input, context, connection) => {
  const id = requireId("Person", input.id);
  const people = connection.getRepository("Person");
  const person = await people.findOne({ where: { id } });
  if (!person) throw new GraphQLError("There is no such person");
  const mobileCarrierId = input.mobileCarrierId && requireId("MobileCarrier", input.mobileCarrierId);
  const roleIds = input.roleIds?.map((roleId) => requireId("Role", roleId));

  const owner = { personId: id, companyId: context.companyId };
  await people.configurePrimaryEmail({ ...owner, email: input.email });
  await people.configurePrimaryPhone({ ...owner, phoneNumber: input.phoneNumber, mobileCarrierId });
  if (roleIds) await people.changeRoles(id, roleIds, context.locationId);

  await saveWithFiles(connection, context, [people], async (keep) => {
    const photoId = await keepProfilePic(keep, input, id);
    people.update({
      // The repository leaves out what is no column of the table.
      ...(mapFieldsToSqlColumns(input, peopleTypes.Person) as Partial<RowOf<typeof Person>>),
      id,
      notificationMethods: notificationMethods(person.notificationMethods ?? 0, input),
      photoId,
    });
  });
  return readBack(CHANGED_PERSON, { id: input.id });
});

const updatePersonsFavoriteFiles = getMutationResolver<{ readonly fileId: string; readonly active: number }>(
  async ({ fileId: globalId, active }, context, connection) => {
    const personId = requirePerson(context);
    const fileId = requireId("CompanyFile", globalId);
    const favorites = connection.getRepository("PersonHasFile");
    const { companyId, locationId } = context;
    await favorites.updateOrCreate({ personId, fileId }, { active }, { companyId, locationId });
    await favorites.save();
    return readBack(FAVORITES, { id: toGlobalId("Person", personId) });
  },
);

export const peopleMutations = {
  updatePerson,
  updatePersonsFavoriteFiles,
} satisfies Record<string, MutationResolver>;
