import { type ASTVisitor, GraphQLError, Kind, parse, type ValidationContext } from "graphql";
import { schemaText } from "../../app/graphql/schema/text";

/** The fields that the schema marks as known to devices alone, as "Phone.typedNumber". */
const marked = new Set(
  parse(schemaText, { noLocation: true }).definitions.flatMap((type) =>
    type.kind === Kind.OBJECT_TYPE_DEFINITION
      ? (type.fields ?? [])
          .filter(({ directives }) => directives?.some(({ name }) => name.value === "onDevice"))
          .map(({ name }) => `${type.name.value}.${name.value}`)
      : [],
  ),
);

/** Refuses an operation as a server would that others have built: one field that it doesn't know spoils all of it. */
export const refuseFieldsOfDevices = (context: ValidationContext): ASTVisitor => ({
  Field({ name }) {
    const field = `${context.getParentType()?.name}.${name.value}`;
    if (marked.has(field)) context.reportError(new GraphQLError(`Only devices know "${field}"`));
  },
});
