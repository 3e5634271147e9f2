// What replaces the deprecated calls is missing on the older phones that we support.
@file:Suppress("DEPRECATION")

package app.velmora.packageidentity

import android.content.Context
import android.content.pm.PackageInfo
import android.content.pm.PackageManager
import android.net.Uri
import android.os.Build
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.security.MessageDigest

/** Tells whose a package is: its identifier, and the SHA-256 of every certificate that it is signed with. */
class PackageIdentityModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  override fun definition() = ModuleDefinition {
    Name("PackageIdentity")

    /** Null when the file is no package. */
    AsyncFunction("readFile") { uri: String ->
      Uri.parse(uri).path
        ?.let { path -> context.packageManager.getPackageArchiveInfo(path, FLAGS) }
        ?.let { info -> identityOf(info) }
    }

    AsyncFunction("readOwn") {
      identityOf(context.packageManager.getPackageInfo(context.packageName, FLAGS))
    }
  }
}

private val knowsSigningInfo = Build.VERSION.SDK_INT >= Build.VERSION_CODES.P

// Android 9 and 10 read the certificates of a file only when the older flag asks for them too.
private val FLAGS =
  if (knowsSigningInfo) PackageManager.GET_SIGNING_CERTIFICATES or PackageManager.GET_SIGNATURES
  else PackageManager.GET_SIGNATURES

private fun identityOf(info: PackageInfo): Map<String, Any> {
  // After a change of keys, the older field still names the first one.
  val signers = if (knowsSigningInfo) info.signingInfo?.apkContentsSigners else info.signatures
  return mapOf(
    "packageName" to info.packageName,
    "certificates" to signers.orEmpty().map { sha256(it.toByteArray()) }
  )
}

private fun sha256(bytes: ByteArray): String =
  MessageDigest.getInstance("SHA-256").digest(bytes).joinToString("") { "%02x".format(it) }
