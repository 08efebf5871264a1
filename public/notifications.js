// Shows the application's messages: phones take them from a worker only. A tap on one leads back to the application.
self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  const { scope } = self.registration;
  // Other pages of the host are windows, too.
  const findWindow = (windows) => windows.find(({ url }) => new URL('.', url).href === scope);
  const windows = self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  event.waitUntil(windows.then((all) => findWindow(all)?.focus() ?? self.clients.openWindow(scope)));
});
