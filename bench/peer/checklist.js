import {
  execute,
  GraphQLBoolean,
  GraphQLEnumType,
  GraphQLFloat,
  GraphQLID,
  GraphQLList,
  GraphQLNonNull,
  GraphQLObjectType,
  GraphQLSchema,
  GraphQLString,
  parse,
} from "graphql";
import joinMonster from "join-monster";

const { default: queryDatabase = joinMonster } = joinMonster;

const column = (type, sqlColumn) => ({ type, extensions: { joinMonster: { sqlColumn } } });
const joined = (type, foreignKey) => ({
  type,
  extensions: { joinMonster: { sqlJoin: (row, other) => `${row}."${foreignKey}" = ${other}.id` } },
});

/** Describes the tables of a checklist to join-monster, in the way that is fastest there. */
export function createPeer({ itemTypes, toGlobalId, read }) {
  const objectType = (name, sqlTable, fields) =>
    new GraphQLObjectType({
      name,
      extensions: { joinMonster: { sqlTable: `"${sqlTable}"`, uniqueKey: "id" } },
      fields: {
        id: {
          type: new GraphQLNonNull(GraphQLID),
          extensions: { joinMonster: { sqlColumn: "id" } },
          resolve: ({ id }) => toGlobalId(name, id),
        },
        ...fields,
      },
    });
  const Person = objectType("Person", "Person", {
    firstName: column(GraphQLString, "firstName"),
    lastName: column(GraphQLString, "lastName"),
  });
  const ItemOption = objectType("ItemOption", "ItemOption", {
    value: column(GraphQLString, "value"),
    color: column(GraphQLString, "color"),
  });
  const ItemOptionSet = objectType("ItemOptionSet", "ItemOptionSet", {
    itemOptions: {
      type: new GraphQLList(ItemOption),
      extensions: {
        joinMonster: { sqlBatch: { thisKey: "itemOptionSetId", parentKey: "id" }, orderBy: "sortOrder" },
      },
    },
  });
  const ItemTemplate = objectType("ItemTemplate", "ItemTemplate", {
    text: column(GraphQLString, "text"),
    type: column(
      new GraphQLEnumType({
        name: "ItemType",
        values: Object.fromEntries(Object.entries(itemTypes).map(([name, value]) => [name, { value }])),
      }),
      "type",
    ),
    isRequired: column(GraphQLBoolean, "required"),
    minValue: column(GraphQLFloat, "minVal"),
    maxValue: column(GraphQLFloat, "maxVal"),
    itemOptionSet: joined(ItemOptionSet, "itemOptionSetId"),
  });
  const ItemResult = objectType("ItemResult", "ItemResult", {
    completionTimestamp: column(GraphQLFloat, "completionTime"),
    isDisplayed: column(GraphQLBoolean, "isDisplayed"),
    isSwept: column(GraphQLBoolean, "swept"),
    resultDouble: column(GraphQLFloat, "resultDouble"),
    resultText: column(GraphQLString, "resultText"),
    systemRecorded: column(GraphQLBoolean, "systemRecorded"),
    person: joined(Person, "personId"),
    itemTemplate: joined(ItemTemplate, "itemTemplateId"),
  });
  const ListInstance = objectType("ListInstance", "ListInstance", {
    instanceTitle: column(GraphQLString, "instanceTitle"),
    deadlineTimestamp: column(GraphQLFloat, "deadline"),
    completionTimestamp: column(GraphQLFloat, "completionTime"),
    itemResults: {
      type: new GraphQLList(ItemResult),
      extensions: {
        joinMonster: {
          sqlBatch: { thisKey: "listInstanceId", parentKey: "id" },
          where: (item) => `${item}.active = 1`,
          orderBy: "sortOrder",
        },
      },
    },
  });
  const schema = new GraphQLSchema({
    query: new GraphQLObjectType({
      name: "Query",
      fields: {
        listInstance: {
          type: ListInstance,
          args: { id: { type: GraphQLID } },
          extensions: {
            joinMonster: { where: (list, { id }) => `${list}.id = '${atob(id).split(":")[1]}'` },
          },
          resolve: (_parent, _args, context, info) =>
            queryDatabase(info, context, read, { dialect: "sqlite3" }),
        },
      },
    }),
  });
  return async (text, variableValues) => {
    const { data, errors } = await execute({
      schema,
      document: parse(text),
      variableValues,
      contextValue: {},
    });
    if (errors) throw errors[0];
    return data;
  };
}
