import ExpoModulesCore
import WebKit

public class WebDataModule: Module {
  public func definition() -> ModuleDefinition {
    Name("WebData")

    AsyncFunction("clear") { (promise: Promise) in
      // iOS stores cookies from the app's own requests separately from those of web views.
      HTTPCookieStorage.shared.removeCookies(since: .distantPast)
      DispatchQueue.main.async {
        WKWebsiteDataStore.default().removeData(
          ofTypes: WKWebsiteDataStore.allWebsiteDataTypes(),
          modifiedSince: .distantPast
        ) {
          promise.resolve()
        }
      }
    }
  }
}
