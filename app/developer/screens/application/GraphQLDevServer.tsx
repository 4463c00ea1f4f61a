/*
 * Draws a fixed notice and holds no state.
 */
import { EmptyState } from "../../../components";

const GraphQLDevServer = () => (
  <EmptyState header="The GraphQL development server is not part of this build." />
);

export default GraphQLDevServer;
