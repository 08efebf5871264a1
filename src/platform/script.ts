/** Runs a script from another server, which calls a global function of the given name when it is ready. */
export function runScript(address: string, callback: string): Promise<void> {
  return new Promise((resolve, reject) => {
    Object.assign(window, { [callback]: resolve });
    const script = document.createElement('script');
    script.src = address;
    script.onerror = () => {
      script.remove();
      reject(new Error(`No script at ${address}`));
    };
    document.body.append(script);
  });
}

/** What a script has left under a global name. */
export const readGlobal = (name: string): unknown => Reflect.get(window, name);
