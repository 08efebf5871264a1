// Shows the application's messages: phones take them from a worker only. A tap on one leads back to the application.
self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  const windows = self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  event.waitUntil(windows.then(([first]) => first?.focus()));
});
