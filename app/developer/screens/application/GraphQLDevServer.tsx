const GraphQLDevServer = () => null;

export default GraphQLDevServer;
