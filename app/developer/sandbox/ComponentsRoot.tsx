const ComponentsRoot = () => null;

export default ComponentsRoot;
