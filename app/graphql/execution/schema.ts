import { GraphQLSchema } from "graphql";
import { getObjectType, getType, typeNames } from "./schemaTypes";

let schema: GraphQLSchema | undefined;

/** All types together, for the standard executor. Reading from the database needs only those that it asks for. */
export const getSchema = (): GraphQLSchema =>
  (schema ??= new GraphQLSchema({
    query: getObjectType("Query"),
    mutation: getObjectType("Mutation"),
    types: typeNames.map(getType).filter((type) => type !== undefined),
    // The text ships with the application and a test validates it, so starting need not.
    assumeValid: true,
  }));
