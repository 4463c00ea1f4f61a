const AppCommandTools = () => null;

export default AppCommandTools;
